export { ScheduleHuddleScreen as default } from '#/meetings/scheduleHuddleScreen';
