/*
 * Adds the monthly and quarterly inspections to the project menu. Both follow the same rules, so
 * the module code and the rights are derived from one base name per period. Their entries go under
 * 2100, the section that the materials feature creates.
 */
import type { Feature, Rights } from '.';

const month = 'Tellan_Monthly_Inspection';
const quarter = 'Tellan_Quarterly_Inspection';

/**
 * Gives ModifyAll on each target, with a separate array for each, and no right to browse.
 */
const modifies = (...targets: string[]) => Object.fromEntries(targets.map((target) => [target, ['ModifyAll']]));

/**
 * The owner reports and confirms problems, the contractor rectifies them, and the supervisor reviews them and rectifies
 * its own.
 */
const rights = (kind: string): Rights => {
  // For the monthly inspection this is Tellan_Monthly_Inspection_Question, and the names of the
  // steps extend it.
  const problem = `${kind}_Question`;
  const [rectify, review] = [`${problem}_Rectification`, `${problem}_Review`];
  return {
    manager: modifies(problem, rectify, review, `${problem}_Overrule`),
    inspector: modifies(problem),
    responsible: modifies(rectify),
    reviewer: modifies(review, rectify),
  };
};

/**
 * The menu, modules and rights all call this, so their codes can't drift apart: month gives
 * Tellan_Monthly_Inspection_For_Mobile.
 */
const module = (kind: string) => `${kind}_For_Mobile`;

export const feature: Feature = {
  modules: [
    { id: '2102', code: module(month), name: '月检', extData: {}, levels: ['PROJECT'] },
    { id: '2103', code: module(quarter), name: '季检', extData: {}, levels: ['PROJECT'] },
  ],
  menu: [
    [
      '2102',
      '2100',
      'month',
      '月检',
      'MonthInspectionListPage',
      { icon: 'icon_main_month_check', moduleCode: module(month) },
    ],
    [
      '2103',
      '2100',
      'quarter',
      '季检',
      'SeasonInspectionListPage',
      { icon: 'icon_main_quarter_check', moduleCode: module(quarter) },
    ],
  ],
  rights: { [module(month)]: rights(month), [module(quarter)]: rights(quarter) },
};
