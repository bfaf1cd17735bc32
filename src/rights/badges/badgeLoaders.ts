import { badgeSources, type LoaderProps } from './badgeSources';
import { fetchBadges } from './fetchBadges';
import { useEachVisit } from './useEachVisit';

/** These components render nothing. They load the badge counts each time the user opens their page. */
const useLoader = (name: keyof typeof badgeSources, props: LoaderProps): null => {
  useEachVisit(() => {
    void fetchBadges(() => badgeSources[name](props));
  });
  return null;
};

/** @public */
export const DefaultBadgeDataView = (props: LoaderProps) => useLoader('DefaultBadgeDataView', props);
/** @public */
export const GCBadgeDataView = (props: LoaderProps) => useLoader('GCBadgeDataView', props);
/** @public */
export const PTBadgeDataView = (props: LoaderProps) => useLoader('PTBadgeDataView', props);
/** @public */
export const XWPTBadgeDataView = (props: LoaderProps) => useLoader('XWPTBadgeDataView', props);
/** @public */
export const ThirdBadgeDataView = (props: LoaderProps) => useLoader('ThirdBadgeDataView', props);
export const MultipleBadgeDataView = (props: LoaderProps) => useLoader('MultipleBadgeDataView', props);
