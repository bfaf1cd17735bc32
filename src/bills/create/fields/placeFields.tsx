import { buildingsOf, placeIn, type Site, segmentWith, siteOf, siteText } from '#/choosers/places/levels';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { findPageByKey } from '#/core/lookup';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { SegmentSingleSelectRow } from '#/forms/choices/SegmentSingleSelectRow';
import type { Field, Values } from '#/forms/engine';
import { loadBuildings, loadSegments, type Segment } from '#/forms/requests';
import { RelevantBlueprintRow, RelevantModelRow } from '#/forms/rows/linkRows';
import { viewField } from '#/forms/viewField';
import type { CreateExtra, DrawingPoint, Marker, ModelElement } from '#/preview/places';
import type { BillPlace } from '#/services/bills';
import type { Building } from '#/services/buildings';
import { Toast } from '#/widgets/overlay/Toast';
import type { CreateInfo } from '../../createInfo';
import { readPosition } from '../../detail/position';
import { lastPlace } from '../../lastPlace';
import { type FieldSource, notChosenText, requireValue } from './source';

const named = (id?: Id, name?: string) => (id ? { id, name: name ?? '' } : undefined);

/** If the tenant hides the row, its value is chosen automatically, and a section is only required if there is one. */
const isSegmentShown = () => TenantCustomConfig.commonCustomConfig().form.segments.show !== false;

/**
 * Loads the places again, because the project may be set up while its first form is open. The fields use these arrays.
 */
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
    opensAutomatically: isSegmentShown(),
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
    valid: segments.length || isSegmentShown() ? requireValue('segmentId', t('您还未选择标段！')) : () => undefined,
  };
};

interface SiteOptions {
  /**
   * The building of the last bill of this type. Used if the section does not contain the building of the newest bill.
   */
  lastBuilding?: { id: Id };
  /** The field is hidden where there are no buildings. */
  isOffered?: (values: Values) => boolean;
}

/**
 * The place, from the building down to the room. Choosing another section removes a building that does not belong to
 * it. If the tenant hides the row and there is only one possible building, it is still sent.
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
  // Do not preselect the last place in a hidden row, because the user could not see it.
  const last = site.show && info.beginsAtLast ? [lastPlace().building?.id, lastBuilding?.id] : [];
  /** The only building, or the user's last one. */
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
    opensAutomatically: site.require,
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
    // Choosing a place first also sets its section.
    onValueChanged: (_field, chosen) => {
      const { selectedBuilding: building } = chosen ?? {};
      const holds = (segment: Segment) => buildingsOf(buildings, segment).some(({ id }) => sameId(id, building?.id));
      if (building && !form.loadData().values.segmentId) form.setValue('segment', segments.find(holds));
      else form.refresh();
    },
    convert: (chosen, earlier) => ({ ...placeIn(isOffered(Object.assign({}, ...earlier)) ? chosen : {}) }),
    valid: (converted, { visible }) =>
      site.require && visible !== false ? requireValue('buildingId', notChosenText(title))(converted) : undefined,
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

/** The place within its building. */
const partText = (site: Site) => siteText({ ...site, selectedBuilding: undefined });

const asText = (value: unknown) => (value ? JSON.stringify(value) : undefined);

/**
 * An element of the model. It sets the building of the bill, and choosing another building removes the element. It
 * stays if the bill has no building.
 */
export const modelField = ({ feature, info, form }: FieldSource, createExtra: CreateExtra): Field => {
  const { bill, segments, buildings } = info;
  /** The part of the building that the last element has set. */
  let partOfElement: string | undefined;
  const link = (element: ModelElement) => {
    if (!element.buildingId) return;
    const building = buildings.find(({ id }) => sameId(id, element.buildingId));
    const selectedBuilding = {
      ...building,
      id: element.buildingId,
      name: element.buildingName ?? building?.name ?? '',
    };
    const field = form.find('site');
    const earlier = (field?.value ?? {}) as Site;
    const present = (form.find('model')?.value ?? {}) as ModelElement;
    partOfElement ??= partText(siteOf(present as BillPlace));
    const site = { ...siteOf(element as BillPlace), selectedBuilding };
    if (sameId(earlier.selectedBuilding?.id, element.buildingId)) {
      // If the user only confirms the present element, its floor is not looked up.
      if (!site.selectedFloor && sameId(present.elementId, element.elementId)) return;
      // A place that the user has chosen stays. One of the last bill only stays if the floor is the same.
      const isFree = ['', partOfElement].includes(partText(earlier));
      const isOnOtherFloor = site.selectedFloor && !sameId(site.selectedFloor.id, earlier.selectedFloor?.id);
      if (!isFree && (field?.touched || !isOnOtherFloor)) return;
    } else {
      if (earlier.selectedBuilding && field?.visible) Toast.info(t('单体已改变'));
      if (!form.loadData().values.segmentId) form.setValue('segment', segmentWith(segments, element.buildingId));
    }
    partOfElement = partText(site);
    form.setValue('site', site);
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
      // An element without a building belongs to the first one that is chosen.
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
        position: asText(position),
        positionCoordinate: asText(positionCoordinate),
      };
    },
  };
};

/** A second place, if the tenant has a list for it. */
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
      opensAutomatically: siteExt.require,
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
      valid: siteExt.require ? requireValue('otherBuildingId', notChosenText(title)) : () => undefined,
    }),
  ];
};
