// Builds the client for browsers into the build folder.
import { buildFolder, buildWeb, ensurePackages } from './tools.mjs';

await ensurePackages();
await buildWeb();
console.log(buildFolder);
