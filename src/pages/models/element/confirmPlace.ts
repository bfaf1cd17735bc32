import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import type { PageTypeName } from '#/preview/pageTypes';
import type { ElementKind, purposeOf } from './kinds';
import type { ElementParams } from './params';

interface Confirmed {
  navigation: Navigator;
  params: ElementParams;
  pageType: PageTypeName;
  purpose: ReturnType<typeof purposeOf>['purpose'];
  kind?: ElementKind;
}

/** Passes the place to whoever asked for it, and closes all pages that were opened to choose it. */
const answer = ({ navigation, params }: Confirmed, place: object | undefined, isModel: boolean): void => {
  const { onChoose, relevantData = {} } = params;
  const { bimFileChooseCallback } = storage;
  if (onChoose) onChoose(place);
  else if (bimFileChooseCallback) {
    storage.bimFileChooseCallback = undefined;
    bimFileChooseCallback(place, isModel ? t('模型文件') : t('图纸文件'));
  }
  storage.pop(navigation, 1 + (relevantData.isFromList ? 1 : 0) + (relevantData.isChange ? 1 : 0));
};

/**
 * Uses the chosen place for a new record, or passes it to whoever asked for it. Without a place, they remove their
 * present one.
 */
export function confirmPlace(
  context: Confirmed,
  place: object | undefined,
  field: 'relevantModel' | 'relevantBlueprint' | 'relevantIntegrateModel',
  more?: object,
): void {
  const { navigation, params, pageType, purpose, kind } = context;
  const { onChoose, createExtra } = params;
  if (onChoose || purpose !== 'view') answer(context, place, field !== 'relevantBlueprint');
  else if (createExtra?.onCreate && place) createExtra.onCreate(place, createExtra);
  else if (kind) storage.pushNext(navigation, kind.form, { [field]: place, pageType, ...more, ...createExtra });
}
