// The client with live reload, beside the local server that answers it.
import { buildFolder, ensurePackages, run } from './tools.mjs';

await ensurePackages();
const port = process.env.PORT || '8080';
const devPort = process.env.DEV_PORT || '8082';
const server = run('tsx', ['server/index.ts'], { env: { BUILD_FOLDER: buildFolder } });
const client = run('expo', ['start', '--web', '--port', devPort], {
  env: { EXPO_PUBLIC_BASE_URL: `http://localhost:${port}`, EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' },
});
process.exit(await Promise.race([server, client]));
