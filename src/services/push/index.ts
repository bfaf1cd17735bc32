export * from './api';
export { notificationsDevices, resetNotificationsDevices } from './device';
export * from './PushNotification';
