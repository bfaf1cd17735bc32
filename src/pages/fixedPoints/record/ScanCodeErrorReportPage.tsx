import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { needed } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import { StepPage, type StepPageProps } from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import { type FixPointTask, SubmitScanCodeError } from '#/services/fixedPoints';
import { Toast } from '#/widgets/overlay/Toast';

interface Params extends Pick<FixPointTask, 'name' | 'treePathName'> {
  pointId?: Id;
}

/** Reports that the code of a point is missing or can't be scanned. */
export default function ScanCodeErrorReportPage({ navigation, route }: StepPageProps<Params>) {
  const { pointId, name, treePathName } = route.params;
  return (
    <StepPage
      {...{ navigation, route }}
      title={t('二维码故障填报')}
      question="leaving"
      load={async () => ({ pointId })}
      head={() => [{ text: name, place: treePathName }]}
      fields={() => [
        needed(
          viewField('TextareaView', {
            dataKey: 'description',
            props: { title: t('现场情况描述'), placeholder: t('现场情况描述(必填项)'), maxLength: 255 },
            convert: (description) => ({ description }),
          }),
          t('请填写现场描述情况！'),
        ),
      ]}
      send={async ({ description }, _point, submitKey) => {
        const props = { description: String(description), pointId };
        Toast.loading(t('正在执行'), 0, undefined, true);
        showSubmitted(await SubmitScanCodeError({ projectId: storage.loadProject(), props }, submitKey));
        return true;
      }}
      buttons={() => [
        {
          text: t('提交'),
          tone: 'main',
          question: { title: t('是否确认提交？'), text: t('一旦提交将无法修改！'), confirm: t('提交') },
        },
      ]}
    />
  );
}
