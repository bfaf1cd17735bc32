/*
 * Collects a user's verdict on whether the reported start or finish date of a plan node is true,
 * or shows a verdict that was already given. If the route's item carries `reviewData`, that is
 * displayed and no form is built. Otherwise the node is loaded again, `fields` builds the form
 * from the dates it has, and `send` posts the answer before telling the other pages through
 * `publishChange`. The two radio choices travel through the form as names and become name and
 * number pairs again on conversion.
 */
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { RadioChoiceRow } from '#/forms/choices/OpenChoiceRow';
import type { Field } from '#/forms/engine';
import { dayLine } from '#/forms/plainFields';
import { StepPage, type StepPageProps } from '#/records';
import { type PlanNode, type PlanNodeReview, reviewNode } from '#/services/plans';
import { Page } from '#/widgets/Page';
import { ReviewEntry } from '../detail/entries';
import { publishChange } from '../node/publishChange';
import { deliverables, notifiedField, photos } from './fields';
import { headOf, loadNode, type NodeParams } from './NodeStepPage';

interface Choice {
  name: string;
  value: number;
}

/**
 * A list with a single choice starts with that choice selected, so the user need not tap it.
 */
const radio = (dataKey: string, title: string, dataList: Choice[], missing: string): Field => ({
  dataKey,
  // The name, because the form treats an object as an empty value.
  value: dataList.length === 1 ? dataList[0]?.name : undefined,
  props: { title },
  render: (field, change) => (
    <RadioChoiceRow
      title={title}
      required
      dataList={dataList}
      dValue={dataList.find(({ name }) => name === field.value)}
      selectCallback={(chosen) => change(chosen?.name, true)}
    />
  ),
  // Looks the whole choice up again, because `send` needs its number and the form holds just the
  // name. Names must therefore differ within a list. A name that is not in the list gives
  // undefined, which `valid` reports as missing.
  convert: (chosen) => ({ [dataKey]: dataList.find(({ name }) => name === chosen) }),
  valid: (converted) => (converted?.[dataKey] ? undefined : missing),
});

const results = (): Choice[] => [
  { name: t('属实'), value: 1 },
  { name: t('不属实'), value: 0 },
];

const fields = ({ actualStartDate, actualEndDate }: PlanNode): Field[] => {
  // Unless the edition limits the choice, both stages are offered even for a node without dates.
  // With the limit, a node that has a start but no finish yields one stage, which `radio`
  // preselects.
  const offersAll = !EditionConfig.planValidNodeReview();
  const stages = [
    ...(offersAll || actualStartDate ? [{ name: t('实际开始'), value: 1 }] : []),
    ...(offersAll || actualEndDate ? [{ name: t('实际结束'), value: 2 }] : []),
  ];
  return [
    radio('stage', t('复核阶段'), stages, t('请选择复核阶段')),
    radio('result', t('复核结果'), results(), t('请选择复核结果')),
    dayLine('reviewDate', {
      title: t('复核时间'),
      value: new Date(),
      required: true,
      sentAs: 'yyyy-MM-dd',
      configDateScope: { maxDate: new Date() },
    }),
    photos(),
    deliverables(),
    notifiedField(),
  ];
};

interface Params extends NodeParams {
  item: PlanNode & { reviewData?: PlanNodeReview };
}

/** The page on which a user checks a reported start or finish. */
export default function NodeReviewPage({ navigation, route }: StepPageProps<Params>) {
  const { item, callback } = route.params;
  if (item.reviewData) {
    return (
      <Page navigation={navigation} title={t('节点复核')}>
        <ReviewEntry review={item.reviewData} />
      </Page>
    );
  }
  return (
    <StepPage<PlanNode>
      navigation={navigation}
      route={route}
      title={t('节点复核')}
      load={async () => {
        const node = await loadNode(route.params);
        // If the user came from one of the two dates, only review that one.
        const { actualStartDate, actualEndDate } = item;
        // The dates of `item` act as switches here, while the values come from the fresh node. If
        // `item` has no finish date, the finish stays blank even if the server knows one by now.
        return {
          ...node,
          actualStartDate: actualStartDate && node.actualStartDate,
          actualEndDate: actualEndDate && node.actualEndDate,
        };
      }}
      head={headOf}
      fields={(_form, node) => fields(node)}
      buttons={() => [{ text: t('完成'), tone: 'main' }]}
      send={async ({ stage, result, attachments = [], images, reviewDate, notificationUsers }, { id }, submitKey) => {
        // The casts rely on `valid` having refused a form without stage or result. A start found
        // to be true gives `dateType` 1 and `reviewState` '属实'; a finish found to be false gives 2
        // and '不属实'.
        const props = {
          files: attachments,
          images,
          notificationUsers,
          reviewDate,
          dateType: (stage as Choice).value,
          reviewState: (result as Choice).value ? '属实' : '不属实',
        };
        await reviewNode({ projectId: storage.loadProject(), id, props, submitKey });
        publishChange(callback);
        return true;
      }}
    />
  );
}
