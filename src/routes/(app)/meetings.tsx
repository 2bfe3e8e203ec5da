export { MeetingsScreen as default } from '#/meetings/meetingsScreen';
