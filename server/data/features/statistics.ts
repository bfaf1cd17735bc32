import { designPhases } from '../dashboards/designQuestions';
import type { Feature } from '.';

const statistics = 'Tellan_Integration_Dashboard_For_Mobile';
const imageProgress = 'Tellan_Image_Progress_For_Mobile';

const reads = { Tellan_Statistics: ['BrowseAll'] };
const reports = { Tellan_Statistics_Image_Progress: ['BrowseAll', 'ModifyAll'] };

export const feature: Feature = {
  modules: [
    { id: '1806', code: statistics, name: '统计分析', extData: {}, levels: ['PROJECT'] },
    { id: '1807', code: imageProgress, name: '楼栋形象进度', extData: {}, levels: ['PROJECT'] },
  ],
  menu: [
    [
      '1806',
      '120',
      'statistics',
      '统计分析',
      'StatisticsContainer',
      { icon: 'icon_main_statistics', moduleCode: statistics },
    ],
    [
      '1807',
      '120',
      'imageProgress',
      '楼栋形象进度',
      'ProjectImageProgressPage',
      { icon: 'icon_main_floors', moduleCode: imageProgress },
    ],
    [
      '1808',
      '120',
      'designBoard',
      '设计统计',
      'SimpleLayoutPage',
      { icon: 'icon_main_questions', moduleCode: statistics },
    ],
    ['1809', '1808', 'designBoard.view', '设计统计', 'DesignStatisticsBoardView', { moduleCode: statistics }],
  ],
  dictionaries: { DesignPhaseDict: designPhases.map((props, index) => ({ id: index + 1, props })) },
  rights: {
    [statistics]: { manager: reads, inspector: reads, responsible: reads, reviewer: reads },
    [imageProgress]: {
      manager: reports,
      inspector: reports,
      responsible: reports,
      reviewer: { Tellan_Statistics_Image_Progress: ['BrowseAll'] },
    },
  },
};
