import { useRef, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { BuildingUnitPopupView } from '#/choosers/checkpoints/BuildingUnitPopupView';
import { getOpenType } from '#/core/constants';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { type FileMeta, titleOf } from '#/preview/load/loadedFile';
import { PreviewComponent, type PreviewHandle } from '#/preview/PreviewComponent';
import { PreviewFailedView } from '#/preview/PreviewFailedView';
import { convertPreviewType, type PreviewType } from '#/preview/previewTypes';
import { useHasReachedServer } from '#/transport/network/connection';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { RowMenu } from '#/widgets/RowMenu';
import { FileDownloadView } from './FileDownloadView';
import { fetchShown } from './fetchFile';
import { type FileOptions, viewerOf } from './previewedFile';
import { getMenus } from './previewMenu';
import { useFilePath } from './useFilePath';
import { useIsDownloaded } from './useIsDownloaded';
import { useSectionSchemes } from './useSectionSchemes';

interface Props {
  navigation: Navigator;
  route: {
    params?: { fileOptions?: FileOptions; moduleCode?: string; file?: { suffix?: string; name?: string } };
  };
}

/** Files of these types may be on the device as packages. Their viewers check that themselves. */
const packaged: PreviewType[] = ['model', 'drawing', 'relevant_model', 'relevant_drawing', 'integration'];

/** Shows a file of the documents, or offers to open it in another app if there is no viewer for it. */
export default function DocFilePreviewPage({ navigation, route: { params = {} } }: Props) {
  const { moduleCode = params.fileOptions?.moduleCode, file } = params;
  const [options, setOptions] = useState<FileOptions>(params.fileOptions ?? {});
  const [error, setError] = useState<unknown>();
  const [meta, setMeta] = useState<FileMeta>();
  const viewer = useRef<PreviewHandle>(null);
  const onMessage = useSectionSchemes(viewer, options);
  const { name, fileId, integrateId, sourceId } = options;
  const buildings = options.integrationMapping;
  const isModel = Boolean(integrateId);
  const filePath = useFilePath(options, moduleCode);
  const viewerType = viewerOf(options, moduleCode, file?.suffix);
  // Without a network, other files are opened from their download. A preview that is already shown stays.
  const hasReached = useHasReachedServer();
  const isDownload = !viewerType || (!hasReached && !packaged.includes(convertPreviewType(viewerType, name)));
  const stored = { ...options, moduleCode };
  // A drawing that was downloaded without its package can't be previewed offline, but other apps can open it.
  const isKept = useIsDownloaded(fileId);
  const isForOthers = isDownload || (Boolean(error) && !hasReached && isKept);

  // All files in stores for drawings or models can have markups.
  const menuType = isModel ? 'integration' : getOpenType(moduleCode);
  const entries = getMenus(
    navigation,
    { ...stored, type: menuType, filePath },
    // Files that are locked or damaged here may still open in another app.
    fileId && !isForOthers && !isModel ? () => fetchShown(navigation, stored) : undefined,
  );
  const menu = entries.length > 0 && (
    <BarItems.RightBarItem
      imageSource={loadIcon('icon_doc_more_white')}
      label={t('更多')}
      onPress={(_navigation, _event, pressed) =>
        pressed && RowMenu.popover(pressed, entries, (key) => entries.find((entry) => entry.key === key)?.run())
      }
    />
  );
  const chooseBuilding = ({ integrateId: id, sourceId, name: buildingName }: NonNullable<typeof buildings>[number]) => {
    setError(undefined);
    setOptions({ ...options, integrateId: id, sourceId, buildingName });
  };
  const title = buildings ? (
    <BuildingUnitPopupView
      menuList={buildings.map((one) => ({ ...one, text: one.name }))}
      selectedIndex={Math.max(
        0,
        // Several buildings may share one model, so compare both ids.
        buildings.findIndex(
          (one) => sameId(one.integrateId, integrateId) && sameId(one.sourceId, sourceId ?? one.sourceId),
        ),
      )}
      onSelected={chooseBuilding}
    />
  ) : (
    (isModel ? t('集成模型') : titleOf({ ...meta, fileName: name })) || t('文档预览')
  );

  let content = (
    <PreviewComponent
      {...options}
      {...{ onMessage }}
      ref={viewer}
      type={viewerType ?? 'doc'}
      fileName={name}
      modelDrawingPage="ModelDrawingPreviewPage"
      navigation={navigation}
      loadError={setError}
      onLoadFileMeta={setMeta}
    />
  );
  if (isForOthers && fileId) content = <FileDownloadView file={stored} />;
  else if (error) content = <PreviewFailedView error={error} onRetry={() => setError(undefined)} />;
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={title} right={menu} column="full" onBack={() => storage.goBack(navigation)} />
      {content}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
