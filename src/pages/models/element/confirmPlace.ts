import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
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
  versionId?: Id;
  baseUrl: string;
}

/** Closes all pages that were opened to choose the place. */
const closeChooser = ({ navigation, params: { relevantData = {} } }: Confirmed): void =>
  storage.pop(navigation, 1 + (relevantData.isFromList ? 1 : 0) + (relevantData.isChange ? 1 : 0));

/** Passes the place to the form that asked for it. Without a place, the form removes its present one. */
const answerForm = (context: Confirmed, place: object | undefined, label: string): void => {
  const answer = storage.bimFileChooseCallback;
  storage.bimFileChooseCallback = undefined;
  answer?.(place, label);
  closeChooser(context);
};

/**
 * Uses the chosen place for a new record, or passes it to the form that asked for it. Without a place, the form removes
 * its present one.
 */
export function confirmPlace(
  context: Confirmed,
  place: object | undefined,
  field: 'relevantModel' | 'relevantBlueprint' | 'relevantIntegrateModel',
  more?: object,
): void {
  const { navigation, params, pageType, purpose, kind, versionId, baseUrl } = context;
  const { bimFileChooseCallback: answerOpener, createExtra, relevantFile, relevantData } = params;
  const label = field === 'relevantBlueprint' ? t('图纸文件') : t('模型文件');
  if (answerOpener) {
    const version = { workspaceId: versionId, containerId: versionId, versionIndex: relevantFile?.versionIndex };
    answerOpener(place, label, { navigation, pageType, baseUrl, ...version, isChange: relevantData?.isChange });
  } else if (purpose !== 'view') answerForm(context, place, label);
  else if (createExtra?.onCreate && place) createExtra.onCreate(place, createExtra);
  else if (kind) storage.pushNext(navigation, kind.form, { [field]: place, pageType, ...more, ...createExtra });
}
