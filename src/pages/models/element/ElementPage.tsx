import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Pressable, StatusBar, StyleSheet, View } from 'react-native';
import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { showActions } from '#/media/actionSheet';
import { useReload } from '#/platform/events';
import { BimFileEntry } from '#/preview/BimFileEntry';
import { type FileMeta, titleOf } from '#/preview/load/loadedFile';
import { PreviewComponent, type PreviewHandle } from '#/preview/PreviewComponent';
import { PreviewFailedView } from '#/preview/PreviewFailedView';
import { callPage, readPageMessage, recordIn } from '#/preview/pageCalls';
import { PageType } from '#/preview/pageTypes';
import { convertPreviewType } from '#/preview/previewTypes';
import { FootBar, type RecordAction } from '#/records';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { confirmPlace } from './confirmPlace';
import { placeDots, placeOfDot } from './dots';
import { useElementSite } from './elementSite';
import { fileKinds } from './fileKinds';
import { type Dot, type ElementLayer, purposeOf, type ShownFile } from './kinds';
import type { ElementParams, PlacedFile } from './params';
import { chosenElement, chosenPoint, nextSelection, type Selection } from './place';
import { useDots } from './useDots';
import { useIsRemoved } from './useIsRemoved';
import { useMarkFilter } from './useMarkFilter';
import { isGone, useVersion } from './useVersion';

interface Props {
  navigation: Navigator;
  params: ElementParams;
  file: keyof typeof fileKinds;
  /** Where the page type alone does not say it. */
  opened?: ReturnType<typeof purposeOf>;
  /** In place of the file's name. */
  title?: ReactNode;
}

/** The place that the record has already, marked so that the page shows it first. */
const placeOf = (file: PlacedFile): Dot | undefined => {
  const { elementId, markerInfo, drawingPositionX: x, drawingPositionY: y } = file;
  if (typeof x === 'number') return { drawingPositionX: x, drawingPositionY: y ?? undefined, selected: true };
  return elementId ? { elementId, ...markerInfo, selected: true } : undefined;
};

const typeCodeOf = ({ createExtra }: ElementParams): string => {
  const type = createExtra?.qualityType;
  return (typeof type === 'object' ? type.code : type) ?? '';
};

/**
 * A drawing or a model with the records of a feature on it: the user sees them, raises a new one at the place where he
 * saw the problem, or chooses a place for the form that he came from.
 */
export function ElementPage({ navigation, params, file: fileKind, opened, title }: Props) {
  const { docType, type, page, change, field } = fileKinds[fileKind];
  const isModel = docType === DOCTYPE_MODEL;
  const { relevantData = {}, relevantFile = {}, loadDotsData, onDotClick, bimFileChooseCallback, readOnly } = params;
  const { pageType = PageType.PAGE_TYPE_NEW_QUALITY, baseUrl = docTypeToBaseUrl(docType), needDelete } = relevantData;
  const { kind, purpose } = opened ?? purposeOf(pageType, needDelete);
  const isView = purpose === 'view';
  const fileId = (isModel ? relevantFile.kdocFileId : relevantFile.drawingKdocFileId) ?? relevantFile.fileId ?? '';

  const version = useVersion({ baseUrl, docType, fileId, given: relevantFile.workspaceId });
  const { versionId } = version;
  const [meta, setMeta] = useState<FileMeta>();
  const name = meta?.fileName || relevantFile.name;
  const [error, setError] = useState<unknown>();
  const viewer = useRef<PreviewHandle>(null);
  const isDrawn = useRef(false);
  const selection = useRef<Selection>(purpose === 'edit' ? relevantFile : {});
  const isRemoved = useIsRemoved(
    fileId,
    fileKind === 'model' && !relevantFile.workspaceId && !readOnly && purpose !== 'show',
  );

  const { integrateId } = relevantFile;
  const shown: ShownFile = {
    docType,
    fileId,
    integrateId,
    call: (called, ...args) => callPage(viewer.current, called, ...args),
  };
  const [layer] = useState<ElementLayer | undefined>(() => (isModel && isView ? kind?.openLayer?.(shown) : undefined));

  const marks = useMarkFilter(() => void dots.show());
  const showsRecords = isView && !bimFileChooseCallback && !loadDotsData;
  const ownPlace = useRef(isView ? undefined : placeOf(relevantFile));
  const dots = useDots({
    call: shown.call,
    load: async () => {
      if (loadDotsData) {
        const { data = [], filterList } = await loadDotsData(storage.loadProject(), fileId);
        marks.learn(filterList);
        return marks.keep(data as Dot[]);
      }
      return showsRecords && kind?.loadDots ? kind.loadDots(shown) : [];
    },
    loadWaiting: async () => (showsRecords && kind?.loadWaiting ? kind.loadWaiting(shown) : []),
    toShown: (found) => {
      const all = ownPlace.current ? [...found, ownPlace.current] : found;
      return isModel ? placeDots(all, versionId ?? '', fileId) : all;
    },
    isFollowed: isView,
  });
  const refresh = () => {
    if (!isDrawn.current) return;
    if (layer) layer.load();
    else void dots.show();
  };
  // What waited here is another record once it is sent.
  useReload(kind ? [kind.refreshEvent, RECORDS_CHANGED] : [], refresh);

  const tap = (dot: Dot) => {
    const details = t('查看详情');
    if (onDotClick) return showActions([{ title: details, run: () => onDotClick(dot, dots.all()) }]);
    if (!isView || bimFileChooseCallback) return;
    const historyList = dots.besides(dot);
    if (historyList.length > 1 && kind?.history) {
      return storage.pushNext(navigation, kind.history, { historyList, elementId: placeOfDot(dot) });
    }
    const actions = (kind?.actions?.(dot) ?? []).map(({ text, onPress }) => ({ title: text, run: onPress }));
    if (actions.length) showActions(actions);
  };
  const hear = (text: string) => {
    const { action, data } = readPageMessage(text) ?? {};
    const said: Selection & Dot = recordIn(data) ?? {};
    if (action === 'loadDotsData') {
      isDrawn.current = true;
      // The page shows nothing as chosen yet but the place that the record has, also when it has loaded once more.
      selection.current = ownPlace.current ? relevantFile : {};
      refresh();
    } else if (action === 'getPosition') tap(said);
    else if (action === 'onComponentsSelectionChanged') {
      selection.current = nextSelection(selection.current, said);
      if (mayConfirm && said.elementId) site.prepare();
    } else if (action === 'getPositionInfo') {
      selection.current = nextSelection(selection.current, said);
      if (!ownPlace.current) return;
      // The form had another place before.
      ownPlace.current = undefined;
      void dots.show();
    }
  };

  const context = { navigation, params, pageType, purpose, kind, versionId, baseUrl };
  const isOpen = useRef(true);
  useEffect(
    () => () => {
      isOpen.current = false;
    },
    [],
  );
  const site = useElementSite(versionId, relevantFile.buildingId ?? relevantData.buildingId);
  const confirm = async () => {
    const { elementId, drawingPositionX } = selection.current;
    const refusal = (layer ?? kind)?.refuse?.(elementId ?? undefined);
    if (refusal) return Toast.info(refusal);
    if (isModel) {
      // A touch beside the building would else end the link that the form has; there is a button for that.
      if (!isView && !elementId) return Toast.info(t('请先选择构件'));
      const element = chosenElement({ ...relevantFile, name, baseUrl, workspaceId: versionId }, selection.current);
      // Without a network nobody else can say it to the form.
      if (element.elementName) storage.saveElementName({ name: element.elementName, fileId, elementId });
      const place = await site.find(selection.current);
      // The user may have gone back meanwhile; closing pages now would close others.
      if (isOpen.current) confirmPlace(context, { ...element, ...place }, field, layer?.formParams());
      return;
    }
    const needsPoint = pageType !== PageType.PAGE_TYPE_CHOOSE_MEASUREMENT;
    if (needsPoint && typeof drawingPositionX !== 'number') return Toast.info(t('请先选择位置'));
    confirmPlace(context, chosenPoint({ ...relevantFile, name }, selection.current), field);
  };
  const changeFile = () => {
    const next = { ...relevantData, pageType: kind?.pageTypes.create ?? pageType, needDelete: false, isChange: true };
    BimFileEntry.chooseModel(navigation, page, next, params.createExtra, {
      bimFileChooseCallback,
      loadDotsData,
      onDotClick,
    });
  };

  // Only drawings and models have places; papers among them are read.
  const hasPlaces = convertPreviewType(type, relevantFile.name) === type;
  const mayTake = purpose !== 'show' && (!isView || kind?.mayCreate(typeCodeOf(params)));
  const mayConfirm = Boolean(mayTake && hasPlaces && !readOnly && !isRemoved);
  const mayRemove = purpose === 'edit' && !readOnly && Boolean(needDelete || placeOf(relevantFile));
  const actions: RecordAction[] = [];
  if (mayRemove) actions.push({ text: t('删除标记'), onPress: () => confirmPlace(context, undefined, field) });
  if (mayConfirm) actions.push({ text: isView ? t('新建') : t('确定'), tone: 'main', onPress: () => void confirm() });
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader
        column="full"
        title={title ?? titleOf({ ...meta, fileName: name, olderVersion: version.olderName })}
        left={
          <>
            <BarItems navigation={{ goBack: () => storage.goBack(navigation) }} />
            {purpose === 'edit' && !kind?.hasFixedFile && (
              <HeaderIcon icon="icon_modeltree_folder_open" label={t(change)} onPress={changeFile} />
            )}
            {layer && <HeaderIcon {...layer.button} />}
          </>
        }
        right={marks.choose && <HeaderIcon icon="icon_navigation_filter" label={t('筛选')} onPress={marks.choose} />}
      />
      {dots.hasFailed && (
        <Pressable role="button" style={styles.failed} onPress={() => void dots.show()}>
          <AppText style={styles.failedText}>{t('加载失败，点击重试')}</AppText>
        </Pressable>
      )}
      {version.isLoading && <LoadingView />}
      {!!version.error && <FailedView error={version.error} onRetry={version.retry} />}
      {!!version.problem && (
        <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} text={version.problem} onPress={version.retry} />
      )}
      {!!error && <PreviewFailedView error={error} onRetry={() => setError(undefined)} />}
      {!!versionId && !error && (
        <PreviewComponent
          ref={viewer}
          type={type}
          navigation={navigation}
          baseUrl={baseUrl}
          containerId={versionId}
          fileId={fileId}
          fileName={relevantFile.name}
          versionIndex={relevantFile.versionIndex}
          integrateId={integrateId}
          buildingName={relevantFile.buildingName ?? undefined}
          selectedFloor={relevantData.selectedFloor}
          processTouch={mayConfirm && !layer}
          modelDrawingPage="ModelDrawingPreviewPage"
          getExtraProperties={({ elementId }) => layer?.getExtraProperties(elementId)}
          onMessage={({ data }) => hear(data)}
          onLoadFileMeta={setMeta}
          loadError={(failure) => {
            if (!isGone(failure) || !version.lookFurther()) setError(failure);
          }}
        />
      )}
      {!!versionId && !error && <FootBar actions={actions} />}
    </View>
  );
}

const HeaderIcon = ({ icon, ...item }: { icon: string; label: string; onPress: () => void }) => (
  <BarItems.LeftBarItem {...item} imageSource={loadIcon(icon)} />
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  failed: { minHeight: 48, justifyContent: 'center', paddingHorizontal: space.row, backgroundColor: color.row },
  failedText: { color: color.errorText, fontSize: font.value, textAlign: 'center' },
});
