/*
 * Decides whether a report on a plan node needs an approval, and builds the part of the request
 * that starts or continues one. `flowFields` offers the choice of a flow, `missingFlow` refuses a
 * report that lacks a required one, and `flowPart` turns the choice into request data with a
 * snapshot of the node. A correction with a `flowTaskId` skips the choice and goes back to the
 * approval it came from. The settings of the tenant are read per stage.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { Field, Values } from '#/forms/engine';
import { viewField } from '#/forms/viewField';
import type { BillFileRecord } from '#/services/bills';
import type { PlanNode, PlanNodeTrace } from '#/services/plans';
import type { Flow } from '#/services/workflow/flows';
import { getShowTime, storedStatusText } from '../node/states';

export type FlowStage = 'nodeStart' | 'nodeFinish' | 'delayStart' | 'delayFinish';

export interface FormRow {
  name: string;
  label: string;
  value: unknown;
}

/** The data of the node that the approval shows. */
function toFlowFormData(node: Partial<PlanNode> = {}): { formData: FormRow[] } {
  // The order matters: the properties of the node itself replace those of its trace, which fill in
  // just the keys that the node lacks.
  const people = { ...node.planTaskTraceInfoWithDetail, ...node };
  // The labels are not translated, because they become part of the stored approval and do not
  // depend on the language of the applicant.
  const rows: [name: string, label: string, value: unknown][] = [
    ['taskNum', '序号', node.taskNum],
    ['nodeName', '节点名称', node.name],
    ['nodeLevel', '节点级别', node.nodeLevel],
    ['executeStateForProject', '节点状态', storedStatusText(node.executeStateForProject)],
    ['plannedStartDate', '计划开始', getShowTime(node.plannedStartDate)],
    ['plannedEndDate', '计划完成', getShowTime(node.plannedEndDate)],
    ['responsibleDeptName', '责任单位', people.responsibleDeptName],
    ['responsibleUserName', '主责人', people.responsibleUserName],
    ['feedbackUserName', '反馈人', people.feedbackUserName],
    ['auditingPersonName', '审核人', people.auditingPersonName],
    ['actualStartDate', '实际开始', getShowTime(node.actualStartDate)],
    ['actualEndDate', '实际完成', getShowTime(node.actualEndDate)],
  ];
  // Missing values become empty strings, while 0 is kept.
  return { formData: rows.map(([name, label, value]) => ({ name, label, value: value ?? '' })) };
}

const settingsOf = (stage: FlowStage) =>
  TenantCustomConfig.planCustomConfig().flow[stage] as {
    require?: boolean;
    formModuleCode?: string;
    formModuleName?: string;
  };

/** Why a report cannot be sent without an approval. Undefined if it can. */
export function missingFlow(
  stage: FlowStage,
  { moduleCode, traceItem }: FlowParams,
  flow: unknown,
): string | undefined {
  const settings = settingsOf(stage);
  // An approval counts as required unless the settings of the stage exist and say otherwise; a
  // stage without settings requires one. A correction with a `flowTaskId` already has its
  // approval. In other cases both a module code and a chosen flow are needed.
  if ((settings && !settings.require) || traceItem?.flowTaskId || (moduleCode && flow)) return undefined;
  // Without a module code, there are no approval flows to choose from.
  return moduleCode ? t('请选择审批流程') : t('您没有审批权限，请联系管理员');
}

export interface FlowParams {
  moduleCode?: string;
  /** The rejected report to correct. It returns to its own approval. */
  traceItem?: PlanNodeTrace;
}

/** The choice of the approval flow. */
export const flowFields = (stage: FlowStage, params: FlowParams): Field[] =>
  params.moduleCode && !params.traceItem?.flowTaskId
    ? [
        viewField('FlowSelectListView', {
          dataKey: 'flow',
          props: { title: t('审批流程：'), moduleCode: params.moduleCode, projectId: storage.loadProject() },
          convert: (flow) => ({ flow }),
          // The same rule as in the check of the whole form. That check is needed as well, because
          // without a module code this field does not exist and could not report anything.
          valid: (converted) => missingFlow(stage, params, converted?.flow),
        }),
      ]
    : [];

interface FlowForm {
  node: PlanNode;
  rows?: FormRow[];
  files: BillFileRecord[];
  namedByFlow?: boolean;
}

/** The part of a report that concerns its approval. Undefined if the report takes effect at once. */
export function flowPart(stage: FlowStage, params: FlowParams, flow: unknown, form: FlowForm): Values | undefined {
  const { traceItem } = params;
  const chosen = flow as Flow | undefined;
  // Needs either an approval to return to or a chosen flow with a definition. Otherwise undefined
  // tells the caller to send the report without an approval.
  if (!traceItem?.flowTaskId && !chosen?.processDefinitionId) return undefined;
  // With `namedByFlow` the settings are passed over, so that code and name come from the chosen
  // flow below.
  const configured = form.namedByFlow ? undefined : settingsOf(stage);
  const { formData } = toFlowFormData(form.node);
  // A correction repeats the identifiers of its earlier approval and ignores a chosen flow. For a
  // new approval, the module code falls back to the form id without its prefix: 'flow/12' becomes
  // '12'. The rows of the step follow those of the node.
  return {
    ...(traceItem?.flowTaskId
      ? {
          flowTaskId: traceItem.flowTaskId,
          formModuleCode: traceItem.formModuleCode,
          formModuleName: traceItem.formModuleName,
        }
      : {
          flowTemplateId: chosen?.processDefinitionId,
          formModuleCode: configured?.formModuleCode ?? String(chosen?.formId ?? '').replace('flow/', ''),
          formModuleName: configured?.formModuleName ?? chosen?.formName,
        }),
    formJsonString: { formData: [...formData, ...(form.rows ?? [])], attachmentList: form.files },
  };
}
