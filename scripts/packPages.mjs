// Packs the client's own web pages for phones. The bundler runs this before it looks for files.
import { packOwnPages } from './ownPages.mjs';

packOwnPages();
