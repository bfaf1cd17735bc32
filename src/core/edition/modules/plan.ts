/*
 * Builds the default configuration for plan management, from the actions on a node to the titles
 * of the detail page. Two values are read from the edition, the flow version and the name of the
 * list page, so a customer can change them without replacing the whole builder.
 */
import { settingText } from '#/core/settingTexts';

export const planMembers = {
  // Sets only flow.isV2. The flow itself stays enabled whatever this returns.
  isPlanV2: () => true,
  planProcessListPage: () => 'PlanNodeListPage',
};

/**
 * Defaults for the two node actions and the two delay requests. The attachments have just a title,
 * and flowInfo starts disabled, so neither uses it.
 */
const action = (title: string) => ({ title, enable: true, allowRepeat: false, allowEdit: true });

export const planConfigData = (cfg: typeof planMembers) => ({
  title: settingText('计划管理模块'),
  action: {
    nodeStart: action('确认开始'),
    attachments: { title: settingText('成果交付物') },
    nodeFinish: action('确认完成'),
    delayStart: action('申请延期开始'),
    delayFinish: action('申请延期完成'),
    flowInfo: {
      title: settingText('点击查看审批历史'),
      enable: false,
      moduleCode: 'TaskHistory_Module_For_Mobile',
      pageTitle: settingText('流程历史'),
    },
  },
  entry: { planAllOnly: false, listPageName: cfg.planProcessListPage(), tabList: [] as unknown[] },
  flow: {
    isV2: cfg.isPlanV2(),
    enable: true,
    nodeStart: { require: false },
    nodeFinish: { require: false },
    delayStart: {
      formModuleCode: 'Tellan_Plan_Delay_Start_Flow',
      formModuleName: '总计划申请延期开始',
      require: false,
    },
    delayFinish: {
      formModuleCode: 'Tellan_Plan_Delay_Flow',
      formModuleName: '总计划申请延期完成',
      require: false,
    },
  },
  filter: { nodeLevel: { title: settingText('节点级别') }, actualDate: { enable: true }, plantDate: { enable: true } },
  detail: {
    nodeLevel: { title: settingText('节点级别') },
    delayStart: { title: settingText('申请延期开始') },
    delayFinish: { title: settingText('申请延期完成') },
    responsibleDeptName: { title: settingText('责任单位') },
    attachments: { title: settingText('成果交付物:') },
  },
});
