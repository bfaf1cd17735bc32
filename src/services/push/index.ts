export * from '../api/push';
export { notificationsDevices, resetNotificationsDevices } from './device';
export * from './PushNotification';
