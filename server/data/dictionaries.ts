/*
 * Collects the lookup lists by name and returns a deep copy per call, so that callers can change
 * their result without touching the constants. Feature dictionaries come last and replace shared
 * ones of the same name.
 */
import { type DictionaryEntry, featureDictionaries } from './features';

/**
 * Ids count from 1 in the order of Object.entries, which sorts integer-like keys such as 310000 in
 * ascending order.
 */
const coded = (names: Record<string, string>): DictionaryEntry[] =>
  Object.entries(names).map(([code, name], index) => ({ id: index + 1, code, name, extData: {} }));

/**
 * structuredClone keeps shared references, so both dictionaries of one result hold the same array.
 */
const kindsOfBuildings = coded({ ZZ: '住宅', XX: '学校', YY: '医院' });

/** Master data that all features share. */
export const dictionaries = (): Record<string, DictionaryEntry[]> =>
  structuredClone({
    SpecialtyDict: coded({ TJ: '土建', JG: '结构', JD: '机电', ZX: '装修', JZ: '建筑' }),
    ProjectTypeDict: kindsOfBuildings,
    BusinessTypeDict: kindsOfBuildings,
    ProjectRegionDict: coded({ 310000: '上海', 330100: '杭州' }),
    ProjectStateDict: coded({ DESIGN: '设计阶段', CONSTRUCTION: '施工阶段', FINISHED: '竣工' }),
    PartnerCategoryDict: coded({ SGDW: '施工单位', JLDW: '监理单位', ZXDW: '专项单位' }),
    QualityInspectionPositionDict2: [
      { id: 1, parentId: null, name: '主体' },
      { id: 2, parentId: 1, name: '主体/三层' },
    ],
    ...featureDictionaries,
  });
