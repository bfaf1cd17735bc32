/*
 * Makes the four add views by binding a patrol kind, its fields and its standards to
 * PatrolAddView. This happens once as the module loads, so the components keep their identity
 * between renders.
 */
import { PSK_STD_DATA, TYPE_PROJECT_INSPECTION } from '#/core/constants';
import { patrolKinds } from '#/records/menuLists/patrolKinds';
import type { HostedProps } from '../hosted';
import { environmentFields, otherFields, qualityFields, safetyFields } from './kinds';
import { type AddSettings, PatrolAddView } from './PatrolAddView';

const { isQuality, isSafety, isEnvironment, isOthers } = TYPE_PROJECT_INSPECTION;

const addView = (isKind: (code: string) => boolean, makeFields: AddSettings['makeFields']) => {
  // The list must hold a match for every predicate used below, because kind.code is read right
  // here at load.
  const kind = patrolKinds.find(({ code }) => isKind(code)) as AddSettings['kind'];
  // Only quality has its own topics; the other three kinds share those of safety.
  const standards = isQuality(kind.code)
    ? { topics: PSK_STD_DATA.QUALITY, checksSeveral: false }
    : { topics: PSK_STD_DATA.SAFETY, checksSeveral: true };
  return (props: HostedProps) => <PatrolAddView {...props} {...{ kind, makeFields, standards }} />;
};

export const PatrolInspectionQualityAddView = addView(isQuality, qualityFields);
export const PatrolInspectionSafetyAddView = addView(isSafety, safetyFields);
export const PatrolInspectionEnvironmentAddView = addView(isEnvironment, environmentFields);
export const PatrolInspectionOtherAddView = addView(isOthers, otherFields);
