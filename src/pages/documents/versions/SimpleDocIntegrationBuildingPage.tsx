/*
 * Loads a version's integration status and the buildings of its integrated models as one record,
 * then lets the user choose a building and open the model it belongs to. `load` fetches,
 * `toBuildingModels` joins the answers, and `getIntegrationInfo` decides for a building which
 * message applies and whether there is a model to open. The page keeps only the chosen building's
 * id; the marked buttons, the message and the state of the open button are derived from it on each
 * render.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, inColumn, space } from '#/core/tokens';
import { DocEntry } from '#/preview';
import { getModuleInfoByCode } from '#/rights/modules';
import { getPmbasicBuildings } from '#/services/buildings';
import type { DocVersion } from '#/services/documents';
import { buildingIdIntegrationsLastSuccess, getIntegrationStatus, type IntegrationStatus } from '#/services/models';
import { showFailure } from '#/transport/showFailure';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { PageHeader } from '#/widgets/header/PageHeader';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecords } from '#/widgets/lists/useRecords';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { DocVersionItemView } from './DocVersionItemView';
import { type BuildingModel, getIntegrationInfo, toBuildingModels } from './integration';

interface Item {
  versionItem: DocVersion;
  moduleCode?: string;
}

interface Props {
  navigation: Navigator;
  route: { params: { item: Item; title?: string } };
}

interface Loaded {
  models: BuildingModel[];
  status: IntegrationStatus;
}

/** Shows which of several requests has failed. */
const withFailureShown = async <T,>(request: Promise<T>, text: string): Promise<T> => {
  // The error is thrown again after the message, so the caller stops and the failure is not taken
  // for an empty result.
  try {
    return await request;
  } catch (error) {
    showFailure(text);
    throw error;
  }
};

const load = async ({ versionItem: { versionId }, moduleCode }: Item): Promise<Loaded[]> => {
  const projectId = storage.loadProject();
  // The buildings come first, and if they fail, the status is never requested. An empty answer
  // counts as no buildings.
  const buildings = (await withFailureShown(getPmbasicBuildings(projectId), t('获取单体失败'))) ?? [];
  const { baseUrl } = (getModuleInfoByCode(moduleCode)?.extData ?? {}) as { baseUrl?: string };
  // Both requests are wrapped in one function, so a failure of either shows the same single
  // message.
  const ask = async () => {
    const status = (await getIntegrationStatus(versionId)) ?? {};
    // If nothing was ever integrated, the server may have no list.
    if (!status.lastModelIntegrationStatus) return { models: [], status };
    const { modelIntegrationDetailInfoList = [] } =
      (await buildingIdIntegrationsLastSuccess(projectId, versionId, baseUrl)) ?? {};
    return { models: toBuildingModels(modelIntegrationDetailInfoList, status, buildings), status };
  };
  // The list hook works with records, so the whole result is wrapped as a list with one element.
  return [await withFailureShown(ask(), t('获取模型集成状态失败'))];
};

/**
 * There is at most one record, so a constant key is enough.
 */
const keyOf = () => 'version';

/** The buildings of a version that are part of an integrated model. The user chooses one to open the model. */
export default function SimpleDocIntegrationBuildingPage({ navigation, route }: Props) {
  const { item, title = t('选择单体') } = route.params;
  const { versionItem, moduleCode } = item;
  const { versionId } = versionItem;
  const list = useRecords({ load: () => load(item), query: versionId, keyOf });
  const [chosen, choose] = useState<Id>();
  const [loaded] = list.records;
  // This is -1 while nothing is loaded or no building matches the choice, which leaves `info`
  // undefined and the open button disabled.
  const index = loaded?.models.findIndex(({ sourceId }) => sameId(sourceId, chosen)) ?? -1;
  const infoOf = ({ models, status }: Loaded, place: number) => getIntegrationInfo(models, versionId, place, status);
  const info = loaded && index >= 0 ? infoOf(loaded, index) : undefined;

  /** All buildings of an integrated model are opened together, so all of them are marked. */
  const isMarked = ({ sourceId, integrateId }: BuildingModel) =>
    sameId(sourceId, chosen) || sameId(integrateId, info?.integrationInfo?.integrateId);

  const showMessage = (msg?: string) => msg && Toast.info(msg, 1.5);
  const open = () => {
    // A message doesn't rule out opening: while a new integration is processing, the user is told
    // so and still gets the last successful model. Only a missing `integrationInfo` ends here.
    showMessage(info?.msg);
    if (!info?.integrationInfo || !loaded) return;
    const { integrateId } = info.integrationInfo;
    // The preview gets the name of the first listed building of the integration, not of the
    // pressed one. If A and B share an `integrateId` and B is chosen, the name is that of A.
    const first = loaded.models.find((model) => sameId(model.integrateId, integrateId));
    DocEntry.docFilePreviewReplace(navigation, {
      ...info.integrationInfo,
      name: t('集成模型'),
      moduleCode,
      buildingName: first?.name,
      integrationMapping: loaded.models,
    });
  };

  // An error takes precedence over loaded data, and until either exists the loading view stays.
  let content = <LoadingView />;
  if (list.error) content = <FailedView error={list.error} onRetry={list.retry} />;
  else if (loaded) {
    const { models, status } = loaded;
    content = (
      <>
        <ScrollView contentContainerStyle={styles.content}>
          <DocVersionItemView version={versionItem} />
          <View style={styles.buildings}>
            {models.map((model, place) => (
              <StatusActionButton
                key={String(model.sourceId)}
                text={model.name}
                noShadow
                disabledCallOnce
                color={isMarked(model) ? color.white : color.textSecond}
                style={{ height: 36, backgroundColor: isMarked(model) ? AppTheme.imageTintColor : color.lineIndented }}
                onClick={() => {
                  // The state changes only with the next render, so `info` still describes the
                  // previous choice. The message is therefore looked up by the pressed building's
                  // own place.
                  choose(model.sourceId);
                  showMessage(infoOf(loaded, place).msg);
                }}
              />
            ))}
            {!models.length && <AppText style={styles.none}>{infoOf({ models, status }, 0).msg}</AppText>}
          </View>
        </ScrollView>
        <View style={styles.foot}>
          <ActionButton text={t('访问集成模型')} isDisabled={() => !info} onPress={open} />
        </View>
      </>
    );
  }
  return (
    <View style={styles.page}>
      <PageHeader title={title} onBack={() => storage.goBack(navigation)} />
      {content}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  content: { ...inColumn.form, paddingTop: 10 },
  buildings: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, padding: space.card },
  none: { flex: 1, padding: 24, color: color.textSecond, fontSize: font.value, textAlign: 'center' },
  foot: { ...inColumn.form, padding: 16 },
});
