// Builds the client if necessary, and starts the local server that delivers it.
import { buildFolder, buildWeb, ensurePackages, run } from './tools.mjs';

await ensurePackages();
await buildWeb();
process.exit(await run('tsx', ['server/index.ts'], { env: { BUILD_FOLDER: buildFolder } }));
