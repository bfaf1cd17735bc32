import { offersBuildings } from '#/bills/create';
import { placeIn, siteOf } from '#/choosers/places/levels';
import { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { Field } from '#/forms/engine';
import { viewField } from '#/forms/viewField';
import { afterPlace, type PatrolSource } from './source';

const named = (id?: Id, name = '') => (id ? { id, name } : undefined);

const needed = { required: true, showStar: true, forceUpdate: true };

export const segmentField = ({ bill }: PatrolSource): Field => {
  const showSegments = TenantCustomConfig.commonCustomConfig().form.segments?.show !== false;
  return viewField('SegmentSelectView', {
    dataKey: 'segment',
    opensAutomatically: showSegments,
    value: named(bill.segmentId, bill.segmentName),
    props: {
      ...needed,
      title: `${t('标段')} `,
      typeKey: 'segments',
      showSegments,
    },
    // A project without sections hides the row and needs no value.
    convert: ({ id, name }) => (id ? { segmentId: id, segmentName: name } : {}),
  });
};

/** The place in the section, from the building down to the room. */
export const siteField = (source: PatrolSource, required = true): Field => {
  const { bill } = source;
  const title = `${t('部位')} `;
  const place = siteOf(bill);
  const field = viewField('SiteSelectView', {
    dataKey: 'site',
    value: place.selectedBuilding && {
      ...place,
      selectedBuilding: { ...place.selectedBuilding, businessTypeId: bill.businessTypeId },
    },
    props: { ...needed, required, showStar: required, title, placeholder: required ? t('必填项') : t('请选择') },
    convertProps: ({ props }, { segmentId }) => ({
      ...props,
      selectedSegment: { id: segmentId as Id, buildingIds: [] },
    }),
    convert: (site) =>
      site.selectedBuilding?.id ? { ...placeIn(site), businessTypeId: site.selectedBuilding.businessTypeId } : null,
    // Report the missing place even if no section is chosen, so that the user learns of both at once.
    valid: (converted) => (!required || converted ? undefined : title),
  });
  const only = (segmentId: Id) => {
    const selectedBuilding = source.onlyBuilding(segmentId);
    return selectedBuilding && { selectedBuilding };
  };
  // Do not preselect a building if the place is optional, because the finding may belong to none.
  return { ...afterPlace('segmentId', source, field, required ? { only } : {}), opensAutomatically: required };
};

/** The place of a hazard. It is optional, and only the site itself has buildings. */
export const hazardSiteField = (source: PatrolSource): Field => {
  const field = siteField(source, false);
  // A new patrol starts with the last building, whatever its area.
  const isOffered = offersBuildings(source.bill.id === undefined ? {} : source.bill);
  return {
    ...field,
    checkVisible: (values, own) => isOffered(values) && !!field.checkVisible?.(values, own),
    convert: (site, earlier, own) =>
      isOffered(Object.assign({}, ...earlier)) ? (field.convert?.(site, earlier, own) ?? null) : null,
  };
};

/** The checked item, from the catalogue of the building. Another building removes it together with its standard. */
export const checkpointField = (source: PatrolSource): Field => {
  const { bill, form } = source;
  const { qualityCheckpointId: id, qualityCheckpointName: name } = bill;
  const title = t('检查项');
  const field = viewField('QualityCheckPointView', {
    dataKey: 'checkpoint',
    value: name ? { id, name } : undefined,
    props: { ...needed, title },
    convertProps: ({ props }, { buildingId, businessTypeId }) => ({ ...props, buildingId, businessTypeId }),
    convert: (point) =>
      point.id
        ? { qualityCheckpointId: point.id, qualityCheckpointName: point.name }
        : { qualityCheckpointName: point.name },
    valid: (converted) => (converted?.qualityCheckpointName ? undefined : title),
    // Also reset a typed name, because it means nothing in another building's catalogue.
    keyEx: ({ buildingId }) => String(buildingId),
  });
  const onLoss = () => form.publish(PSK_STD_DATA.QUALITY.DATA, [{}]);
  return { ...afterPlace('buildingId', source, field, { onLoss }), opensAutomatically: true };
};

/** The site itself, the workers' quarters or the offices. */
export const areaField = ({ bill }: PatrolSource): Field =>
  viewField('LocationSelectView', {
    dataKey: 'location',
    opensAutomatically: true,
    value: bill.addressCode ? { code: bill.addressCode, name: bill.addressName } : undefined,
    props: { ...needed, title: t('区域') },
    convert: ({ code, name }) => (code ? { addressCode: code, addressName: name } : null),
  });

/** The exact place, as free text. */
export const spotField = ({ bill }: PatrolSource): Field => {
  const name = bill.specificLocation || bill.location;
  return viewField('QualityCheckPointView', {
    dataKey: 'specificLocation',
    value: name ? { name } : undefined,
    props: { ...needed, title: t('具体位置'), hideArrow: true },
    convert: (spot) => ({ specificLocation: spot.name, location: spot.name }),
  });
};
