/*
 * Lets tests plant faults, read the received requests, expire sessions and reset the state. It
 * works directly on the state of the running server, so changes made by one test remain until they
 * are cleared or reset.
 */
import { type Fault, testRecords } from '../faults';
import { del, get, post } from '../router';

/** These routes exist only if the server runs for tests. */
export const routes = [
  post(
    '/test/faults',
    (context) => void context.state.of(testRecords).faults.push(context.body<Fault>('path')),
    'everybody',
  ),
  del('/test/faults', (context) => void context.state.of(testRecords).faults.splice(0), 'everybody'),
  get('/test/requests', (context) => context.state.of(testRecords).received, 'everybody'),
  post('/test/reset', (context) => context.state.reset(), 'everybody'),
  post(
    '/test/expire',
    (context) => {
      const { username } = context.body<{ username: string }>('username');
      // Expires each session of the user but leaves it in the map.
      for (const session of context.state.sessions.values()) if (session.username === username) session.expires = 0;
    },
    'everybody',
  ),
];
