import type { ComponentProps } from 'react';
import { RTCMeetingPage } from './RTCMeetingPage';

type Props = Omit<ComponentProps<typeof RTCMeetingPage>, 'isOnSite'>;

/** For the user on site. */
export const RTCClientLocalPage = (props: Props) => <RTCMeetingPage {...props} isOnSite />;

/** For all other participants. */
export const RTCPhoneClientPage = (props: Props) => <RTCMeetingPage {...props} isOnSite={false} />;
