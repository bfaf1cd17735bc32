/*
 * Defines one form page for two directions of goods: coming in, or handed out to a firm. The tab
 * type in the params selects the title, the fields and the service that send calls. Both
 * directions share the rows of goods, the time and the topic.
 */
import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { choiceLine } from '#/forms/choices/choiceLine';
import { ownTopic } from '#/platform/events';
import { getLaborSystemCompany, suppliesInStock, suppliesOutStock } from '#/services/siteRecords/healthRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { fixedLine } from '../base/fields';
import { formPage } from '../base/formPage';
import { type SupplyRow, suppliesField } from './SupplyRows';

/** Published when the stock has changed. */
export const SUPPLIES_CHANGED = ownTopic('SuppliesListPage_update');

interface Entered {
  rows: SupplyRow[];
  date: number;
}

interface Params {
  tab?: { type?: string };
}

/**
 * Anything other than 'outStock', including a missing tab, gives the form for incoming goods.
 */
const isOutStock = ({ tab }: Params) => tab?.type === 'outStock';

/** The form for goods that come in, or are handed out to a firm. */
export default formPage<Params>({
  title: (params) => (isOutStock(params) ? t('领用记录') : t('入库记录')),
  fields: (_form, params) => {
    const isOut = isOutStock(params);
    const title = isOut ? t('领用时间') : t('入库时间');
    // The clock is read when the fields are built, not when the form is sent.
    const time = fixedLine('date', title, Date.now(), (date) => formatUnixtimestampSimple(date));
    if (!isOut) {
      const name = storage.loadUserInfo()?.accountInfo?.name ?? '';
      return [suppliesField(), time, fixedLine('userName', t('入库人'), name)];
    }
    return [
      suppliesField(),
      time,
      choiceLine({
        title: t('领用单位'),
        load: () => getLaborSystemCompany(storage.loadProject()),
        names: ['outStockCompanyId', 'outStockCompany'],
        missing: t('请先填写必填字段，再提交！'),
      }),
    ];
  },
  button: () => ({
    text: t('保存'),
    question: { title: t('是否确定保存？'), text: t('保存后将无法删除'), confirm: t('确定') },
  }),
  topic: SUPPLIES_CHANGED,
  // Entered names only the rows and the date, but the spread passes on whatever else the form
  // holds. If the service call rejects, neither the success message nor the true result is
  // reached.
  send: async (values, { submitKey }, { params }) => {
    const projectId = storage.loadProject();
    const form = { operatorId: storage.getMemberId(), ...(values as unknown as Entered) };
    await (isOutStock(params) ? suppliesOutStock : suppliesInStock)(projectId, form, submitKey);
    Toast.success(t('提交成功'), 2);
    return true;
  },
});
