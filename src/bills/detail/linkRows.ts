/*
 * Builds the link rows that lead from a bill to its drawing, its models and its task. Each row
 * appears only if the bill has the matching id, and the drawing and model rows also need the
 * tenant's setting and a registered page. The places open with data taken from the bill itself,
 * whereas the task first needs an address that is requested when the user taps the row.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { InfoRow } from '#/records';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { getModuleThirdUrl } from '#/rights/modules';
import type { BillInfo } from '#/services/bills';
import { Toast } from '#/widgets/overlay/Toast';
import { readPosition } from './position';

const link = (leftTitle: string, content: string, onClick: () => void): InfoRow => ({
  showType: 'link',
  leftTitle,
  content,
  onClick,
});

/**
 * Shared by all three targets. The integrated model spreads it into a new object to add its
 * `baseUrl`, so the constant itself stays unchanged.
 */
const relevantData = { pageType: 'PAGE_TYPE_DETAIL' } as const;

/** The places of the problem on drawings and in models. */
export function placeRows(bill: BillInfo): InfoRow[] {
  const { drawing, model } = TenantCustomConfig.commonCustomConfig();
  const { drawingKdocFileId, drawingName, elementId, elementName, integrationModelElementId } = bill;
  const rows: InfoRow[] = [];
  // All three conditions count: without the page lookup, a build that lacks the page would show a
  // link that leads nowhere. A missing name does not hide the row, since the label falls back to a
  // general word.
  if (drawing.enable && drawingKdocFileId && findPageByKey('RelevantBlueprintPage')) {
    const { drawingPositionX, drawingPositionY } = bill;
    const relevantFile = { drawingKdocFileId, name: drawingName, drawingPositionX, drawingPositionY };
    const show = () => storage.pushNext(null, 'RelevantBlueprintPage', { relevantData, relevantFile });
    rows.push(link(t('关联图纸：'), drawingName || t('图纸'), show));
  }
  if (model.enable && elementId && findPageByKey('RelevantModlePage')) {
    // `map` keeps the order, so the first result belongs to `position` and the second to
    // `positionCoordinate`. Text that is missing or cannot be parsed gives undefined, and the
    // model still opens.
    const [position, positionCoordinate] = [bill.position, bill.positionCoordinate].map(readPosition);
    const relevantFile = { kdocFileId: bill.kdocFileId, elementId, markerInfo: { position, positionCoordinate } };
    const show = () => storage.pushNext(null, 'RelevantModlePage', { relevantData, relevantFile });
    rows.push(link(t('关联模型：'), elementName || t('模型'), show));
  }
  // Independent of the row above: a bill with both `elementId` and `integrationModelElementId`
  // gets two model links.
  if (model.enable && integrationModelElementId && findPageByKey('RelevantIntegrateModelPage')) {
    const show = () =>
      storage.pushNext(null, 'RelevantIntegrateModelPage', {
        relevantData: { ...relevantData, baseUrl: bill.baseUrl },
        relevantFile: {
          workspaceId: bill.containerId,
          versionIndex: bill.integrationModelVersion,
          integrateId: bill.integrationModelKdocFileId,
          elementId: integrationModelElementId,
          name: ' ',
          markerInfo: {
            position: readPosition(bill.integrationModelPosition),
            positionCoordinate: readPosition(bill.integrationModelPositionCoordinate),
          },
        },
        readOnly: true,
      });
    rows.push(link(t('集成模型：'), bill.integrationModelElementName || t('视点'), show));
  }
  return rows;
}

const TASK_MODULE = 'Tellan_Task_Detail_Module';

const openTask = async (taskId: string) => {
  // Covers the time of the address request. It is hidden before the result is examined, so that it
  // does not cover the message or the page that follows.
  Toast.loading('', 10);
  try {
    const address = await getModuleThirdUrl(null, null, null, TASK_MODULE);
    Toast.hide();
    if (!address) {
      Toast.info(t('未获取到任务信息url，{{module}}', { module: TASK_MODULE }));
      return;
    }
    // The id is appended with `&`, so the address must already contain a query string. Encoding
    // keeps special characters inside the parameter: an id `a&b` is sent as `a%26b`.
    const url = `${address}&taskId=${encodeURIComponent(taskId)}`;
    await MessageOpener.openMessage(null, {
      messageType: 'NOTIFICATION',
      linkObject: { mobile: { title: t('任务详情'), type: 'ThirdPage', url } },
    });
  } catch (error) {
    // Reached by failures of the address request as well as of the opening. The row's handler
    // discards the promise, so errors have to be reported here. A thrown value that is no `Error`
    // adds no detail to the message.
    logError('task of a bill', error);
    Toast.info(`${t('任务打开失败，')}${error instanceof Error ? error.message : ''}`);
  }
};

/** The task that was created for the bill. */
export const taskRow = ({ reportingTaskId, taskName }: BillInfo): InfoRow[] =>
  reportingTaskId ? [link(t('报事任务：'), taskName || t('报事任务'), () => void openTask(reportingTaskId))] : [];
