export { ActivityScreen as default } from '#/activity/activityScreen';
