import type { Plugin } from '../action';
import { bluetooth } from './bluetooth';
import { database } from './database';
import { files } from './files';
import { fileTasks } from './fileTasks';
import { location } from './location';
import { media } from './media';
import { otherApps } from './otherApps';
import { pages } from './pages';
import { project } from './project';
import { requests } from './requests';
import { robot } from './robot';
import { selection } from './selection';
import { share } from './share';
import { uploads } from './uploads';
import { wifi } from './wifi';

/** The actions for web pages. If two plugins define the same action, the first one counts. */
export const plugins: Plugin[] = [
  database,
  fileTasks,
  pages,
  selection,
  requests,
  files,
  project,
  media,
  otherApps,
  bluetooth,
  wifi,
  robot,
  location,
  share,
  uploads,
];
