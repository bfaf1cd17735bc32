import type { Plugin } from '../action';
import { files } from './files';
import { location } from './location';
import { media } from './media';
import { otherApps } from './otherApps';
import { pages } from './pages';
import { project } from './project';
import { requests } from './requests';
import { selection } from './selection';

/** Who answers web pages; of two that know an action the earlier one does. */
export const plugins: Plugin[] = [pages, selection, requests, files, project, media, otherApps, location];
