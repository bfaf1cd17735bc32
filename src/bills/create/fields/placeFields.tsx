import { buildingsOf, placeIn, type Site, segmentWith, siteOf } from '#/choosers/places/levels';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { findPageByKey } from '#/core/lookup';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { SegmentSingleSelectRow } from '#/forms/choices/SegmentSingleSelectRow';
import type { Field, Values } from '#/forms/engine';
import { loadBuildings, loadSegments, type Segment } from '#/forms/requests';
import { RelevantBlueprintRow, RelevantModelRow } from '#/forms/rows/linkRows';
import { viewField } from '#/forms/viewField';
import type { CreateExtra, DrawingPoint, Marker, ModelElement } from '#/preview/BimFileEntry';
import type { BillPlace } from '#/services/bills';
import type { Building } from '#/services/buildings';
import { Toast } from '#/widgets/overlay/Toast';
import type { CreateInfo } from '../../createInfo';
import { readPosition } from '../../detail/position';
import { lastPlace } from '../../lastBill';
import { type FieldSource, needs, notChosen } from './source';

const named = (id?: Id, name?: string) => (id ? { id, name: name ?? '' } : undefined);

/** Where the tenant hides the row, its value is chosen unseen, and nobody is asked for a section that does not exist. */
const isSegmentShown = () => TenantCustomConfig.commonCustomConfig().form.segments.show !== false;

/** Somebody may set up the project while its first form is open; the fields hold these lists. */
const loadFirstPlaces = async ({ segments, buildings }: CreateInfo): Promise<Segment[]> => {
  const [sections, all] = await Promise.all([loadSegments(), loadBuildings()]);
  segments.splice(0, segments.length, ...sections);
  buildings.splice(0, buildings.length, ...all);
  return segments;
};

/** The section of the site. */
export const segmentField = ({ info }: FieldSource): Field => {
  const { bill, segments } = info;
  const load = segments.length ? undefined : () => loadFirstPlaces(info);
  return {
    dataKey: 'segment',
    props: { title: t('标段') },
    opensByItself: isSegmentShown(),
    value: named(bill.segmentId, bill.segmentName),
    render: (field, change) => (
      <SegmentSingleSelectRow
        title={t('标段')}
        showRequired
        showStar
        showEmptyTip
        dataList={segments}
        load={load}
        value={field.value as Segment | undefined}
        forceUpdate
        selectCallback={change}
      />
    ),
    convert: (value) => {
      const { id, name } = value as Segment;
      return { segmentId: id, segmentName: name };
    },
    valid: segments.length || isSegmentShown() ? needs('segmentId', t('您还未选择标段！')) : () => undefined,
  };
};

interface SiteOptions {
  /** Where the last bill of this kind was; it counts where the section lacks the building of the newest one. */
  lastBuilding?: { id: Id };
  /** Where there are no buildings, the field goes. */
  isOffered?: (values: Values) => boolean;
}

/**
 * The building down to the room. Another section takes a building away that it does not have. Where the tenant hides
 * the row, what can only be one building is still sent.
 */
export const siteField = (
  { feature, info, form }: FieldSource,
  { lastBuilding, isOffered = () => true }: SiteOptions = {},
): Field => {
  const { site } = feature.config().form;
  const title = site.title || t('部位');
  const { bill, segments } = info;
  const buildings = info.buildings as Building[];

  const sectionOf = (id: unknown) => segments.find((one) => sameId(one.id, id as Id));
  // Nobody sees what a hidden row holds.
  const last = site.show && info.beginsAtLast ? [lastPlace()?.id, lastBuilding?.id] : [];
  /** The only building, or the one where the user was last. */
  const likely = (segment?: Segment): Site => {
    const offered = segment || !segments.length ? buildingsOf(buildings, segment) : [];
    const known = last.flatMap((wanted) => offered.filter(({ id }) => sameId(id, wanted)));
    const [building] = offered.length === 1 ? offered : known;
    return building ? { selectedBuilding: building } : {};
  };
  let shownFor = bill.segmentId;
  return viewField('SiteSelectView', {
    dataKey: 'site',
    value: bill.buildingId ? siteOf(bill) : likely(sectionOf(bill.segmentId)),
    opensByItself: site.require,
    props: {
      title,
      placeholder: site.placeholder || t('请选择（必填）'),
      showStar: site.require,
      dataList: buildings,
      forceUpdate: true,
    },
    convertProps: (field, { segmentId }) => {
      const segment = sectionOf(segmentId);
      if (segmentId && !sameId(segmentId as Id, shownFor)) {
        shownFor = segmentId as Id;
        const chosen = field.value?.selectedBuilding;
        const isKept = buildingsOf(buildings, segment).some(({ id }) => sameId(id, chosen?.id));
        if (!isKept) field.value = likely(segment);
      }
      return { ...field.props, selectedSegment: segment };
    },
    checkVisible: (values) => Boolean(site.show) && isOffered(values),
    // A place that was chosen first brings its section along.
    onValueChanged: (_field, chosen) => {
      const { selectedBuilding: building } = chosen ?? {};
      const holds = (segment: Segment) => buildingsOf(buildings, segment).some(({ id }) => sameId(id, building?.id));
      if (building && !form.loadData().values.segmentId) form.setValue('segment', segments.find(holds));
      else form.refresh();
    },
    convert: (chosen, earlier) => ({ ...placeIn(isOffered(Object.assign({}, ...earlier)) ? chosen : {}) }),
    valid: (converted, { visible }) =>
      site.require && visible !== false ? needs('buildingId', notChosen(title))(converted) : undefined,
  });
};

/** A point on a drawing. */
export const drawingField = ({ feature, info: { bill } }: FieldSource, createExtra: CreateExtra): Field => ({
  dataKey: 'drawing',
  value: bill.drawingKdocFileId
    ? {
        drawingKdocFileId: bill.drawingKdocFileId,
        drawingName: bill.drawingName,
        drawingPositionX: bill.drawingPositionX,
        drawingPositionY: bill.drawingPositionY,
      }
    : undefined,
  render: (field, change) => (
    <RelevantBlueprintRow
      relevantBlueprint={field.value as DrawingPoint | undefined}
      disabled={Boolean(feature.config().form.drawing.disabled) || !findPageByKey('RelevantBlueprintPage')}
      createExtra={createExtra}
      kind={feature.key}
      onSelectChange={(point) => change(point)}
    />
  ),
  convert: (value) => {
    const { drawingKdocFileId, drawingName, drawingPositionX, drawingPositionY } = value as DrawingPoint;
    return { drawingKdocFileId, drawingName, drawingPositionX, drawingPositionY };
  },
});

const written = (value: unknown) => (value ? JSON.stringify(value) : undefined);

/**
 * An element of the model. Its building becomes the bill's, and another building takes the element away; it stays
 * where the bill has no building.
 */
export const modelField = ({ feature, info, form }: FieldSource, createExtra: CreateExtra): Field => {
  const { bill, segments, buildings } = info;
  const link = (element: ModelElement) => {
    if (!element.buildingId) return;
    const building = buildings.find(({ id }) => sameId(id, element.buildingId));
    const selectedBuilding = {
      ...building,
      id: element.buildingId,
      name: element.buildingName ?? building?.name ?? '',
    };
    const { selectedBuilding: earlier, selectedUnit, selectedFloor } = (form.find('site')?.value ?? {}) as Site;
    const site = siteOf(element as BillPlace);
    if (sameId(earlier?.id, element.buildingId)) {
      // Nobody has said more than the building yet, and the model knows the floor.
      if (!selectedUnit && !selectedFloor && site.selectedFloor) form.setValue('site', { ...site, selectedBuilding });
      return;
    }
    if (earlier && form.find('site')?.visible) Toast.info(t('单体已改变'));
    if (!form.loadData().values.segmentId) form.setValue('segment', segmentWith(segments, element.buildingId));
    form.setValue('site', { ...site, selectedBuilding });
  };
  return {
    dataKey: 'model',
    value: bill.elementId
      ? {
          kdocFileId: bill.kdocFileId,
          elementId: bill.elementId,
          elementName: bill.elementName,
          buildingId: bill.buildingId,
          markerInfo: {
            position: readPosition(bill.position),
            positionCoordinate: readPosition(bill.positionCoordinate),
          },
        }
      : undefined,
    convertProps: (field, { buildingId, buildingName, segmentId }) => {
      const element = field.value as ModelElement | undefined;
      // An element that names no building is that of the first one chosen.
      if (element && buildingId && !element.buildingId) field.value = { ...element, buildingId };
      else if (element && buildingId && !sameId(element.buildingId, buildingId as Id)) field.value = undefined;
      field.props = { buildingId, buildingName, segmentId };
      return field.props;
    },
    render: (field, change) => {
      const { buildingId, buildingName, segmentId } = (field.props ?? {}) as BillPlace;
      return (
        <RelevantModelRow
          relevantModel={field.value as ModelElement | undefined}
          selectedBuilding={named(buildingId, buildingName)}
          selectedSegment={segments.find(({ id }) => sameId(id, segmentId))}
          disabled={Boolean(feature.config().form.model.disabled) || !findPageByKey('RelevantModlePage')}
          createExtra={createExtra}
          kind={feature.key}
          onSelectChange={(element) => {
            link(element);
            change(element);
          }}
        />
      );
    },
    convert: (value) => {
      const { kdocFileId, elementId, elementName, markerInfo } = value as ModelElement;
      const { position, positionCoordinate } = (markerInfo ?? {}) as Marker;
      return {
        kdocFileId,
        elementId,
        elementName,
        position: written(position),
        positionCoordinate: written(positionCoordinate),
      };
    },
  };
};

/** A second place, where the tenant has such a list. */
export const otherSiteField = ({ feature, info: { bill } }: FieldSource): Field[] => {
  const { siteExt } = feature.config().form;
  if (!siteExt.enable) return [];
  const title = siteExt.title || t('部位');
  return [
    viewField('SiteExtSelectView', {
      dataKey: 'otherSite',
      value: bill.otherBuildingId
        ? [{ id: bill.otherBuildingId, name: bill.otherBuildingName ?? '', code: bill.otherBuildingCode }]
        : undefined,
      opensByItself: siteExt.require,
      props: {
        title,
        placeholder: siteExt.placeholder || t('请选择（必填）'),
        required: siteExt.require,
        showStar: siteExt.require,
        ellipsizeMode: 'head',
        numberOfLines: 1,
      },
      convert: ([place]) => ({
        otherBuildingId: place?.id,
        otherBuildingName: place?.name,
        otherBuildingCode: place?.code,
      }),
      valid: siteExt.require ? needs('otherBuildingId', notChosen(title)) : () => undefined,
    }),
  ];
};
