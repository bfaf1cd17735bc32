// Starts the client with live reload, together with the local server.
import { createServer } from 'node:net';
import { buildFolder, ensurePackages, fail, run } from './tools.mjs';

const port = process.env.PORT || '8080';
const devPort = process.env.DEV_PORT || '8082';

const isFree = (wanted) =>
  new Promise((answer) => {
    const trial = createServer().once('error', () => answer(false));
    trial.listen(Number(wanted), () => trial.close(() => answer(true)));
  });

await ensurePackages();
if (!(await isFree(devPort))) fail(`Port ${devPort} is in use; choose another one with DEV_PORT=…`);
const { buildOwnPages } = await import('./ownPages.mjs');
buildOwnPages(buildFolder, { client: `http://localhost:${devPort}` });
const server = run('tsx', ['server/index.ts'], { env: { BUILD_FOLDER: buildFolder } });
const client = run('expo', ['start', '--web', '--port', devPort], {
  env: { EXPO_PUBLIC_BASE_URL: `http://localhost:${port}`, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
});
process.exit(await Promise.race([server, client]));
