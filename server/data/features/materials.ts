/*
 * Sets up the acceptance of materials and equipment: menu section 2100, two modules, their rights,
 * and two dictionaries. The dictionaries form a tree by id: an item names its category, and a
 * category may name a parent. The periodic inspections add their own entries to section 2100, so
 * its id must not change here alone.
 */
import type { DictionaryEntry, Feature } from '.';

const code = 'Tellan_Integration_Quality_Facility_For_Mobile';
const register = 'Tellan_Equipment_Management_For_Mobile';
/**
 * Serves both as the key in the rights and as the target inside them, so moduleRights finds it
 * although no module record here has this code.
 */
const types = 'Tellan_Materials_Facility_Dict';

const acceptances = (...rights: string[]) => ({ Quality_Facility: ['BrowseAll', ...rights] });
const editsTypes = { [types]: ['ModifyAll'] };

/**
 * A category without a parent gets no parentId member at all, because spreading undefined adds
 * nothing. For example, c1 has only id and category in its props, while c11 also has parentId
 * 'c1'.
 */
const category = (id: string, name: string, parentId?: string): DictionaryEntry => ({
  id,
  props: { id, category: name, ...(parentId && { parentId }) },
});

/**
 * The code comes from the id, so d1 becomes CS-d1. Members of more are spread last and would
 * replace a unit or name given before. In the items below, categoryId points to the inner category
 * and more.category names its parent: d1 has c11, whose parent c1 is 材料类型.
 */
const kind = (id: string, categoryId: string, name: string, unit: string, more: object, extData = {}) => ({
  id,
  props: { code: `CS-${id}`, name, unit, categoryId, ...more },
  extData,
});

/**
 * Items d1 and d2 hold this same object, so their acceptance texts change together.
 */
const steel = { 验收内容: '规格相符;表面无锈蚀', 验收要求: '查验合格证;每60吨取样一组' };

export const feature: Feature = {
  modules: [
    { id: '2101', code, name: '材设进场', extData: {}, levels: ['PROJECT'] },
    { id: '2105', code: register, name: '设备清单', extData: {}, levels: ['PROJECT'] },
  ],
  menu: [
    ['2100', '110', 'accept', '验收与检查', 'SectionSmallItemsView'],
    ['2101', '2100', 'facility', '材设进场', 'EquipmentListPage', { icon: 'icon_main_delivery', moduleCode: code }],
    [
      '2106',
      '2100',
      'entry',
      '材设进场记录',
      'EquipmentRecordHomePage',
      { icon: 'icon_main_delivery_record', moduleCode: code },
    ],
    [
      '2105',
      '2100',
      'register',
      '设备清单',
      'EquipmentManagementListPage',
      { icon: 'icon_main_equipment', moduleCode: register },
    ],
  ],
  rights: {
    [code]: {
      manager: acceptances('ModifyAll', 'ModifySelf', 'ModifyGrant', 'DeleteAll'),
      inspector: acceptances('ModifyGrant'),
      responsible: acceptances('ModifySelf', 'DeleteSelf'),
      reviewer: acceptances('ModifyGrant'),
    },
    [types]: { manager: editsTypes, responsible: editsTypes },
  },
  dictionaries: {
    MaterialsFacilityCategory: [
      category('c1', '材料类型'),
      category('c2', '设备类型'),
      category('c11', '钢筋', 'c1'),
      category('c12', '混凝土', 'c1'),
      category('c21', '配电设备', 'c2'),
    ],
    MaterialsFacilityDict: [
      kind('d1', 'c11', '螺纹钢', '吨', { category: '材料类型', modelNum: 'HRB400', specification: 'Φ12' }, steel),
      kind('d2', 'c11', '盘螺', '吨', { category: '材料类型', modelNum: 'HRB400', specification: 'Φ8' }, steel),
      kind('d3', 'c12', '预拌混凝土', '方', { category: '材料类型', specification: 'C35' }, { 验收内容: '空' }),
      kind('d5', 'c21', '配电箱', '台', { category: '设备类型', modelNum: 'XL-21', specification: '600×800' }),
    ],
  },
};
