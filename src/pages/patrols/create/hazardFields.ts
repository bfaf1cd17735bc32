/*
 * Builds two forms of the same selection view under one dataKey, so a form should hold only one of
 * them. Both turn the flat code and name of the bill into the view's value, and convert turns the
 * choice back into flat properties for sending.
 */
import { t } from '#/core/i18n';
import type { Field } from '#/forms/engine';
import { viewField } from '#/forms/viewField';
import type { PatrolSource } from './source';

/**
 * Without a code there is no selection, even if a name is present.
 */
const coded = (code?: string, name?: string) => (code ? { code, name } : undefined);

const needed = { required: true, showStar: true };

/** For kinds of patrol that have their own types and items. */
interface Catalogue {
  dicKey?: string;
  service?: string;
}

/** The type of hazard, and the items that were checked for it. */
export const hazardField = ({ bill }: PatrolSource, { dicKey, service }: Catalogue = {}): Field =>
  viewField('SafetyDefectSelectView', {
    dataKey: 'lurkingPerilType',
    opensAutomatically: 'inParts',
    value: {
      typeData: coded(bill.lurkingPerilTypeCode, bill.lurkingPerilTypeName),
      selectedList: bill.lurkingPerilItems ?? [],
    },
    props: {
      title: t('隐患信息'),
      required: true,
      mainProps: { ...needed, title: t('隐患类型'), showRequired: true, dicKey },
      subProps: { ...needed, title: t('检查项'), service },
    },
    // Items are cut down to id and name, and an empty choice becomes null: [{ id: 1, name: 'a', x:
    // 2 }] gives [{ id: 1, name: 'a' }], and [] gives null.
    convert: ({ typeData, selectedList }) => ({
      lurkingPerilTypeCode: typeData?.code,
      lurkingPerilTypeName: typeData?.name,
      lurkingPerilItems: selectedList?.length ? selectedList.map(({ id, name }) => ({ id, name })) : null,
    }),
  });

/** The checked item, for patrols without a catalogue. */
export const checkItemField = ({ bill }: PatrolSource): Field => {
  // The title serves both the field and its main selection, since the part for sub-items is
  // switched off.
  const title = t('检查项');
  return viewField('SafetyDefectSelectView', {
    dataKey: 'lurkingPerilType',
    opensAutomatically: true,
    value: { typeData: coded(bill.otherCheckItemCode, bill.otherCheckItemName) },
    props: {
      title,
      required: true,
      enableSub: false,
      mainProps: { ...needed, title, showRequired: true, dicKey: 'ProjectInspectionTypeDict' },
    },
    // If the type is cleared, both properties become undefined, so the old code is not left beside
    // a missing name.
    convert: ({ typeData }) => ({ otherCheckItemCode: typeData?.code, otherCheckItemName: typeData?.name }),
  });
};
