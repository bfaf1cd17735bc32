/*
 * Registers the pages and the list cell under their names, two of which open RTCPhoneClientPage;
 * both modules sit behind import functions, which load them when called.
 */
import { type FeatureRegistry, lazyParts } from '#/core/registry';

const meetings = lazyParts(() => import('./meetingPages'));
const tasks = lazyParts(() => import('./RTCTasksPage'));

/** Looking at a site together, from afar. */
export const meeting: FeatureRegistry = {
  pages: {
    RTCTasksPage: tasks('RTCTasksPage'),
    RTCPage: meetings('RTCPhoneClientPage'),
    RongCloudRTCDemoPage: meetings('RTCPhoneClientPage'),
    RTCClientLocalPage: meetings('RTCClientLocalPage'),
  },
  views: { RtcGroupListCellView: tasks('RtcGroupListCellView') },
  reducers: {},
};
