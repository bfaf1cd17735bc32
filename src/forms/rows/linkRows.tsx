/*
 * Draws the two form rows that link a record to a point on a drawing or to an element of the
 * model. A press hides the keyboard, awaits `choosePlace` and reports the answer through
 * `onSelectChange`, as an empty object if there is none. The drawing row shows what its parent
 * passes in, whereas the model row keeps an editable copy and may report a second time, when the
 * element's name has been loaded.
 */
import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import type { MaybeNavigator } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { type CreateExtra, choosePlace, type DrawingPoint, type ModelElement } from '#/preview/places';
import type { FileSegment } from '#/services/bimFiles';
import { Toast } from '#/widgets/overlay/Toast';
import { useEditableValue } from '#/widgets/useEditableValue';
import { loadElementName } from '../requests';
import { DetailLinkRow } from './DetailLinkRow';

interface LinkProps<Place> {
  navigation?: MaybeNavigator;
  onSelectChange?: (place: Place) => void;
  /** Hides the row because the tenant doesn't use it. */
  disabled?: boolean;
  /** Passed on to the page on which the user chooses. */
  createExtra?: CreateExtra;
  /** The kind of record. */
  kind?: 'quality' | 'safety' | 'facility';
}

interface DrawingProps extends LinkProps<DrawingPoint> {
  relevantBlueprint?: DrawingPoint | null;
}

/** Links a record to a point on a drawing. */
export function RelevantBlueprintRow({ relevantBlueprint, onSelectChange, disabled, ...props }: DrawingProps) {
  if (disabled || !TenantCustomConfig.commonCustomConfig().drawing.enable) return null;
  const choose = async () => {
    Keyboard.dismiss();
    const { kind: record = 'quality', navigation, createExtra } = props;
    const point = await choosePlace({ on: 'drawing', record, place: relevantBlueprint, navigation, createExtra });
    // Without a point the parent gets `{}` rather than undefined. Once it stores that,
    // `drawingName` is missing and the row shows the placeholder again.
    onSelectChange?.(point ?? {});
  };
  return (
    <DetailLinkRow
      title={t('关联图纸')}
      content={relevantBlueprint?.drawingName}
      placeholder={t('请选择')}
      bottomSeparator="indent"
      onPress={() => void choose()}
    />
  );
}

interface ModelProps extends LinkProps<ModelElement> {
  relevantModel?: ModelElement | null;
  selectedBuilding?: { id?: Id; name?: string } | null;
  selectedSegment?: FileSegment;
}

/** Links a record to an element of the project's model. */
export function RelevantModelRow({ relevantModel, onSelectChange, disabled, ...props }: ModelProps) {
  // The hook stands before the early return because React needs the same hooks in every render.
  // `latest` is for reading after an await, when `element` is still the value from the render in
  // which the user pressed.
  const [element, setElement, latest] = useEditableValue(relevantModel);
  if (disabled || !TenantCustomConfig.commonCustomConfig().model.enable) return null;

  const change = (next: ModelElement) => {
    setElement(next);
    onSelectChange?.(next);
  };
  const choose = async () => {
    Keyboard.dismiss();
    const { kind: record = 'quality', navigation, selectedBuilding, selectedSegment, createExtra } = props;
    // The building selected in the form replaces the one stored with the element, even with
    // undefined if none is selected.
    const place = { ...element, buildingId: selectedBuilding?.id, buildingName: selectedBuilding?.name };
    const relevantData = { selectedSegment };
    const answer = await choosePlace({ on: 'model', record, place, navigation, relevantData, createExtra });
    if (!answer?.elementId) return change({});
    const { elementId, kdocFileId } = answer;
    const before = latest.current ?? {};
    // Both ids must match before the old name is reused: element 5 of file 8 doesn't inherit the
    // name of element 5 of file 9.
    const isSame = sameId(elementId, before.elementId) && sameId(kdocFileId, before.kdocFileId);
    // Keep the known name, since it can't be loaded without a network.
    const chosen = { ...answer, elementName: answer.elementName ?? (isSame ? before.elementName : undefined) };
    // Reported before the name is requested, so a slow or failed request can't hold up or lose the
    // link itself.
    change(chosen);
    if (!kdocFileId || chosen.elementName) return;
    try {
      const elementName = await loadElementName(kdocFileId, elementId);
      // Meanwhile the user may have removed the link or chosen another element.
      if (sameId(latest.current?.elementId, elementId)) change({ ...latest.current, elementName });
    } catch (error) {
      logError('name of a model element', error);
      Toast.fail(t('获取构件信息失败'));
    }
  };
  return (
    <DetailLinkRow
      title={t('关联模型')}
      content={element?.elementName}
      placeholder={t('请选择')}
      bottomSeparator="indent"
      onPress={() => void choose()}
    />
  );
}
