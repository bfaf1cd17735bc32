import type { ComponentProps } from 'react';
import { RTCMeetingPage } from './RTCMeetingPage';

type Props = Omit<ComponentProps<typeof RTCMeetingPage>, 'isOnSite'>;

/** For whoever is on the site. */
export const RTCClientLocalPage = (props: Props) => <RTCMeetingPage {...props} isOnSite />;

/** For everybody else. */
export const RTCPhoneClientPage = (props: Props) => <RTCMeetingPage {...props} isOnSite={false} />;
