/*
 * Registers the pages and the list cell of the meetings feature, with each module behind a dynamic
 * import. The page behind RTCPage is picked once, when this module is evaluated, and
 * RongCloudRTCDemoPage is a second name for that same page.
 */
import { EditionConfig } from '#/core/edition';
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const meetings = lazyParts(() => import('./meetingPages'));
const tasks = lazyParts(() => import('./RTCTasksPage'));
/**
 * Held in a constant because RTCPage may point to it as well.
 */
const RTCModeChooserPage = lazyPage(() => import('./RTCModeChooserPage'));

/** Hardware clients are worn on site, so their users film. */
const RTCPage = EditionConfig.isHardwareClient() ? RTCModeChooserPage : meetings('RTCPhoneClientPage');

/** Remote inspections by video. */
export const meeting = {
  pages: {
    RTCTasksPage: tasks('RTCTasksPage'),
    RTCPage,
    RongCloudRTCDemoPage: RTCPage,
    RTCClientLocalPage: meetings('RTCClientLocalPage'),
    RTCModeChooserPage,
    LocalVideoRecordPage: lazyPage(() => import('./LocalVideoRecordPage')),
    RTCSettingPage: lazyPage(() => import('./RTCSettingPage')),
  },
  views: { RtcGroupListCellView: tasks('RtcGroupListCellView') },
  reducers: {},
} satisfies FeatureRegistry;
