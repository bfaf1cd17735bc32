/*
 * Accepts usage events, keep-alive signals, device registrations and feedback, and stores none of
 * them. The handlers read the body only to check its fields, and most then answer without content.
 */
import { randomUUID } from 'node:crypto';
import { Refusal } from '../refusal';
import { post } from '../router';

interface UsageEvent {
  event: string;
  time: number;
}

const deviceTypes = ['android', 'ios', 'web'];

/** The real server for usage events needs no login. This one only checks that the events are complete. */
export const routes = [
  post(
    '/io/sessions',
    (context) => {
      // The name is checked but not used: each call returns a new random ID, even for the same
      // user.
      context.body<{ username: string }>('username');
      return { id: randomUUID() };
    },
    'everybody',
  ),
  post('/io/events', (context) => void context.body<UsageEvent>('event', 'time'), 'everybody'),
  post('/io/activities/users/keepAlive', (context) => void context.body<{ accessMode: string }>('accessMode'), 'user'),
  post(
    '/notification/notifications/devices',
    (context) => {
      const { deviceType } = context.body<{ deviceToken: string; deviceType: string }>('deviceType');
      // The comparison is exact, so Android with a capital letter is refused.
      if (!deviceTypes.includes(deviceType)) throw new Refusal(400, '不支持的设备类型');
    },
    'user',
  ),
  post(
    '/backend/feedbacks',
    (context) =>
      void context.body<Record<'name' | 'email' | 'title' | 'content', string>>('name', 'email', 'title', 'content'),
    'user',
  ),
];
