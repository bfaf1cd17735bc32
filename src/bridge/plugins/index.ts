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

/** Who answers web pages; of two that know an action the earlier one does. */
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
