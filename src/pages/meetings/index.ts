import { EditionConfig } from '#/core/edition';
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const meetings = lazyParts(() => import('./meetingPages'));
const tasks = lazyParts(() => import('./RTCTasksPage'));
const RTCModeChooserPage = lazyPage(() => import('./RTCModeChooserPage'));

/** Whoever wears the device shows the site to the others. */
const RTCPage = EditionConfig.isHardwareClient() ? RTCModeChooserPage : meetings('RTCPhoneClientPage');

/** Looking at a site together, from afar. */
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
