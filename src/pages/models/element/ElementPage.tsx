/*
 * Looks up the version of a file, mounts the viewer once the version id is known, and then lets
 * messages from the viewer's page drive the rest. The marks and the chosen place are kept by two
 * hooks that share one description of the file. The receive function starts the drawing of records
 * when the page asks for dots, sends taps to tap, and hands selections to the chosen place. The
 * footer offers removal and confirmation only if the purpose, the rights and the file allow them.
 */
import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useRef, useState } from 'react';
import { Pressable, StatusBar, StyleSheet, View } from 'react-native';
import { DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { showActions } from '#/media/actionSheet';
import { type FileMeta, titleOf } from '#/preview/load/loadedFile';
import { PreviewComponent, type PreviewHandle } from '#/preview/PreviewComponent';
import { PreviewFailedView } from '#/preview/PreviewFailedView';
import { callPage, readPageMessage, recordIn } from '#/preview/pageCalls';
import { PageType } from '#/preview/pageTypes';
import { convertPreviewType } from '#/preview/previewTypes';
import { FootBar, type RecordAction } from '#/records';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { confirmPlace } from './confirmPlace';
import { dotOf, placeOfDot } from './dots';
import { fileKinds } from './fileKinds';
import { type Dot, type ElementLayer, purposeOf, type ShownFile } from './kinds';
import type { ElementParams } from './params';
import type { Selection } from './place';
import { useChosenPlace } from './useChosenPlace';
import { useIsRemoved } from './useIsRemoved';
import { useMarks } from './useMarks';
import { isGone, useVersion } from './useVersion';

interface Props {
  navigation: Navigator;
  params: ElementParams;
  file: keyof typeof fileKinds;
  /** Needed if the page type does not determine it. */
  opened?: ReturnType<typeof purposeOf>;
  /** Shown in place of the file's name. */
  title?: ReactNode;
}

/**
 * Accepts the type as an object or as plain text: { name: '问题整改', code: 'inspection' } and
 * 'inspection' both give 'inspection'.
 */
const typeCodeOf = ({ createExtra }: ElementParams): string => {
  const type = createExtra?.qualityType;
  return (typeof type === 'object' ? type.code : type) ?? '';
};

/**
 * A drawing or a model with the records of a feature on it. The user views them, creates a new one at a place, or
 * chooses a place for the form that opened the page.
 */
export function ElementPage({ navigation, params, file: fileKind, opened, title }: Props) {
  const { docType, type, previewPage, change, field } = fileKinds[fileKind];
  const isModel = docType === DOCTYPE_MODEL;
  // What remains in handedOn includes callbacks such as onChoose, which changeFile passes on so
  // that the next page still answers the same asker.
  const { relevantData = {}, relevantFile = {}, readOnly, ...handedOn } = params;
  const { pageType = PageType.PAGE_TYPE_NEW_QUALITY, baseUrl = docTypeToBaseUrl(docType), needDelete } = relevantData;
  // A caller's opened value wins over the page type. The integrated page needs this to open with a
  // purpose of 'show' and no kind, so code below must expect kind to be undefined.
  const { kind, purpose } = opened ?? purposeOf(pageType, needDelete);
  const isView = purpose === 'view';
  const fileId = (isModel ? relevantFile.kdocFileId : relevantFile.drawingKdocFileId) ?? relevantFile.fileId ?? '';

  const version = useVersion({ baseUrl, docType, fileId, given: relevantFile.workspaceId });
  const { versionId } = version;
  const [meta, setMeta] = useState<FileMeta>();
  const name = meta?.fileName || relevantFile.name;
  // While an error is set, the viewer and the footer are not in the tree. A retry clears it and
  // mounts a new viewer, which loads the file again.
  const [error, setError] = useState<unknown>();
  const viewer = useRef<PreviewHandle>(null);
  const isRemoved = useIsRemoved(
    fileId,
    fileKind === 'model' && !relevantFile.workspaceId && !readOnly && purpose !== 'show',
  );

  const { integrateId } = relevantFile;
  const shown: ShownFile = {
    docType,
    fileId,
    integrateId,
    // The ref is read at the time of the call, not when this object is built. Calls therefore
    // reach the current viewer, even if it was mounted later or replaced after a retry.
    call: (called, ...args) => callPage(viewer.current, called, ...args),
  };
  // The initializer runs on the first render only, so the layer and its state survive later
  // renders. It keeps the file description of that first render, which means that a different file
  // needs a new mount, as the integrated page forces with its key.
  const [layer] = useState<ElementLayer | undefined>(() => (isModel && isView ? kind?.openLayer?.(shown) : undefined));

  const marks = useMarks({ params, shown, kind, layer, isView, versionId });
  const { dots } = marks;
  const context = { navigation, params, pageType, purpose, kind, versionId, baseUrl };
  const chosen = useChosenPlace({ context, field, shown, name, layer });

  const { isFocused } = useNavigation();
  // Cases are tried in order: a caller's onDotClick takes the tap for any purpose, then taps are
  // ignored unless the page is for viewing and nobody waits for a place. Only after that do the
  // record's own history and actions apply.
  const tap = (dot: Dot) => {
    // The second half of a double tap must not open the same records again.
    if (!isFocused()) return;
    const details = t('查看详情');
    const { onDotClick, onChoose } = handedOn;
    if (onDotClick) return showActions([{ title: details, run: () => onDotClick(dot, dots.all()) }]);
    if (!isView || onChoose) return;
    // More than one record opens the history page, if the kind has one. Its elementId can also be
    // a point of a drawing: x 3 and y 4 without an element give '3,4'. Otherwise the actions of
    // the tapped dot are offered, and an empty list opens no sheet.
    const historyList = dots.besides(dot);
    if (historyList.length > 1 && kind?.history) {
      return storage.pushNext(navigation, kind.history, { historyList, elementId: placeOfDot(dot) });
    }
    const actions = (kind?.actions?.(dot) ?? []).map(({ text, onPress }) => ({ title: text, run: onPress }));
    if (actions.length) showActions(actions);
  };
  // Missing data becomes an empty object, so the branches can read elementId without a check.
  // Actions not named here are ignored. It uses mayConfirm, which is declared further down, so it
  // must not be called during the render before that line.
  const receive = (text: string) => {
    const { action, data } = readPageMessage(text) ?? {};
    const message: Selection & Dot = recordIn(data) ?? {};
    if (action === 'loadDotsData') {
      // At first, only the place that the record already has is selected.
      chosen.begin(marks.hasOwnPlace() ? relevantFile : {});
      marks.draw();
    } else if (action === 'getPosition') tap(message);
    else if (action === 'onComponentsSelectionChanged') {
      // The selection is recorded even if it is empty, but preparation starts only for an element
      // that the user could confirm.
      chosen.touch(message);
      if (mayConfirm && message.elementId) chosen.prepare();
    } else if (action === 'getPositionInfo') {
      chosen.touch(message);
      marks.leaveOwnPlace();
    }
  };

  const changeFile = () => {
    // The next page chooses a place afresh, hence the create page type and the cleared needDelete.
    // Because of isChange, confirmPlace closes one more page: 1 + 0 + 1 = 2 without isFromList, or
    // 3 with it.
    const next = { ...relevantData, pageType: kind?.pageTypes.create ?? pageType, needDelete: false, isChange: true };
    storage.pushNext(navigation, 'RelevantFileListView', {
      ...handedOn,
      docType,
      previewPage,
      relevantData: next,
    });
  };

  // Documents of other types can only be read, because they have no places.
  const hasPlaces = convertPreviewType(type, relevantFile.name) === type;
  // A page that only shows never takes a place. For viewing, the kind must permit new records of
  // this type, and without a kind the result is undefined, which counts as no. Other purposes need
  // no such permission here.
  const mayTake = purpose !== 'show' && (!isView || kind?.mayCreate(typeCodeOf(params)));
  const mayConfirm = Boolean(mayTake && hasPlaces && !readOnly && !isRemoved);
  // A mark at coordinate 0 counts as well, because dotOf tests for a number and returns an object.
  const mayRemove = purpose === 'edit' && !readOnly && Boolean(needDelete || dotOf(relevantFile));
  const actions: RecordAction[] = [];
  // The purpose is 'edit' here, so confirmPlace answers the asker with undefined and does not open
  // a form.
  if (mayRemove) actions.push({ text: t('删除标记'), onPress: () => confirmPlace(context, undefined, field) });
  if (mayConfirm) actions.push({ text: isView ? t('新建') : t('确定'), tone: 'main', onPress: chosen.confirm });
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
        right={marks.filter && <HeaderIcon icon="icon_navigation_filter" label={t('筛选')} onPress={marks.filter} />}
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
          onMessage={({ data }) => receive(data)}
          onLoadFileMeta={setMeta}
          loadError={(failure) => {
            // Only a file that is gone leads to a further lookup. If lookFurther returns true, no
            // error is set and the viewer stays; other failures replace it with the error view.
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
