/** An option in a list's filter. */
export interface FilterItem {
  name: string;
  hide: boolean;
  selected: boolean;
  value: string;
  /** The value of this option for good-practice bills. */
  value2?: string;
  groupId?: string;
}

export interface FilterGroup {
  name?: string;
  key?: string;
  hide: boolean;
  items: FilterItem[];
}

const item = (name: string, value: string, more?: Partial<FilterItem>): FilterItem => ({
  name,
  hide: false,
  selected: false,
  value,
  ...more,
});

/** Options for the state in the quality and safety lists. */
const billStates = (key?: string, name?: string): FilterGroup => ({
  name,
  hide: false,
  key,
  items: [
    item('待整改', 'unrectified'),
    item('待复查', 'unreviewed'),
    item('已超期', 'delayed'),
    item('已关闭', 'reviewed', { value2: 'practiceReviewed' }),
  ],
});

/** If enabled, the state `name` is shown as `showName`. */
const renamedStates = () => ({
  enabled: false,
  description: '单据状态映射配置',
  mapData: [{ name: '已关闭', showName: '已完成' }],
});

export const filterMembers = {
  loadQualityInspectionFilterItem: billStates,
  loadSafetyInspectionFilterItem: billStates,
  loadQualityInspectionStates: renamedStates,
  loadSafetyInspectionStates: renamedStates,
  loadPatrolInspectionFilterData: (key: string, name: string, hide = false): FilterGroup[] => [
    {
      name,
      hide,
      key,
      items:
        key === 'delay'
          ? [item('已超期', 'true', { groupId: 'deyayItem' }), item('未超期', 'false', { groupId: 'deyayItem' })]
          : [
              item('待整改', 'unrectified'),
              item('待复查', 'unreviewed'),
              item('已关闭', 'reviewed'),
              item('待提交', 'staged'),
            ],
    },
  ],
};
