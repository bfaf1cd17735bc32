/*
 * Binds the shared bill module page to safety, once for inspections and once for practices. The
 * type picks the entry in `safetyModules` and is also passed to the item tab, so the lists and the
 * items agree.
 */
import { BillModulePage } from '#/bills/pages';
import type { Navigator } from '#/core/session';
import { HazardItemTab } from '../items/HazardItemTab';
import { safety } from '../settings/safety';
import { safetyModules } from './modules';

interface Props {
  navigation: Navigator;
}

const SafetyModule = ({ navigation, type }: Props & { type: keyof typeof safetyModules }) => (
  <BillModulePage
    feature={safety}
    module={safetyModules[type]}
    navigation={navigation}
    renderItems={() => <HazardItemTab {...{ navigation, type }} />}
  />
);

export const SafetyModulePage = (props: Props) => <SafetyModule {...props} type="inspection" />;
export const SafetyModulePracticePage = (props: Props) => <SafetyModule {...props} type="practice" />;
