// Builds the client if needed and starts the local server, which hands it out.
import { buildFolder, buildWeb, ensurePackages, run } from './tools.mjs';

await ensurePackages();
await buildWeb();
process.exit(await run('tsx', ['server/index.ts'], { env: { BUILD_FOLDER: buildFolder } }));
