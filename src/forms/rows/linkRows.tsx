import { Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { BimFileEntry, type CreateExtra, type DrawingPoint, type ModelElement } from '#/preview/BimFileEntry';
import { Toast } from '#/widgets/overlay/Toast';
import { useFollowing } from '#/widgets/useFollowing';
import { loadElementName } from '../requests';
import { DetailLinkRow } from './DetailLinkRow';

const chooseDrawing = {
  quality: BimFileEntry.chooseBlueprintFromQualityNew,
  safety: (navigation: MaybeNavigator, point: DrawingPoint, createExtra?: CreateExtra) => {
    const { drawingKdocFileId: id, drawingName: name, drawingPositionX: x, drawingPositionY: y } = point;
    BimFileEntry.chooseBlueprintFromSecurityNew(navigation, id, name, x, y, createExtra);
  },
};

const chooseElement = {
  quality: BimFileEntry.chooseModelFromQualityNew,
  safety: (navigation: MaybeNavigator, element: ModelElement, segment?: unknown, createExtra?: CreateExtra) => {
    const { kdocFileId, elementId, buildingId, buildingName, markerInfo } = element;
    const place = [kdocFileId, elementId, buildingId, buildingName, markerInfo] as const;
    BimFileEntry.chooseModelFromSecurityNew(navigation, ...place, segment, createExtra);
  },
  facility: (navigation: MaybeNavigator, element: ModelElement) => {
    const { kdocFileId, elementId, buildingId, buildingName, markerInfo } = element;
    BimFileEntry.chooseModelFromFacilityNew(navigation, kdocFileId, elementId, buildingId, buildingName, markerInfo);
  },
};

interface LinkProps<Place> {
  navigation?: MaybeNavigator;
  onSelectChange?: (place: Place, extra?: unknown) => void;
  /** Hides the row because the tenant doesn't use it. */
  disabled?: boolean;
  /** Passed on to the page on which the user chooses. */
  createExtra?: CreateExtra;
  /** The kind of record. */
  kind?: keyof typeof chooseDrawing;
}

interface DrawingProps extends LinkProps<DrawingPoint> {
  relevantBlueprint?: DrawingPoint | null;
}

/** Links a record to a point on a drawing. */
export function RelevantBlueprintRow({ relevantBlueprint, onSelectChange, disabled, ...props }: DrawingProps) {
  if (disabled || !TenantCustomConfig.commonCustomConfig().drawing.enable) return null;
  const choose = () => {
    Keyboard.dismiss();
    storage.bimFileChooseCallback = (point, extra) => onSelectChange?.((point ?? {}) as DrawingPoint, extra);
    chooseDrawing[props.kind ?? 'quality'](props.navigation, relevantBlueprint ?? {}, props.createExtra);
  };
  return (
    <DetailLinkRow
      title={t('关联图纸')}
      content={relevantBlueprint?.drawingName}
      placeholder={t('请选择')}
      bottomSeparator="indent"
      onPress={choose}
    />
  );
}

interface ModelProps extends Omit<LinkProps<ModelElement>, 'kind'> {
  kind?: keyof typeof chooseElement;
  relevantModel?: ModelElement | null;
  selectedBuilding?: { id?: Id; name?: string } | null;
  selectedSegment?: unknown;
}

/** Links a record to an element of the project's model. */
export function RelevantModelRow({ relevantModel, onSelectChange, disabled, ...props }: ModelProps) {
  const [element, setElement, latest] = useFollowing(relevantModel);
  if (disabled || !TenantCustomConfig.commonCustomConfig().model.enable) return null;

  const change = (next: ModelElement, extra?: unknown) => {
    setElement(next);
    onSelectChange?.(next, extra);
  };
  const link = async (answer: ModelElement | null | undefined, extra?: unknown) => {
    if (!answer?.elementId) return change({}, extra);
    const { elementId, kdocFileId } = answer;
    const before = latest.current ?? {};
    const isSame = sameId(elementId, before.elementId) && sameId(kdocFileId, before.kdocFileId);
    // Keep the known name, since it can't be loaded without a network.
    const chosen = { ...answer, elementName: answer.elementName ?? (isSame ? before.elementName : undefined) };
    change(chosen, extra);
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
  const choose = () => {
    Keyboard.dismiss();
    const { kind = 'quality', navigation, selectedBuilding, selectedSegment, createExtra } = props;
    const start = { ...element, buildingId: selectedBuilding?.id, buildingName: selectedBuilding?.name };
    storage.bimFileChooseCallback = (chosen, extra) => void link(chosen as ModelElement | null, extra);
    chooseElement[kind](navigation, start, selectedSegment, createExtra);
  };
  return (
    <DetailLinkRow
      title={t('关联模型')}
      content={element?.elementName}
      placeholder={t('请选择')}
      bottomSeparator="indent"
      onPress={choose}
    />
  );
}
