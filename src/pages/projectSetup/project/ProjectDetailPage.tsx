/*
 * Lists the data of a project in two groups, basic and further, each with its own edit button for
 * users who may modify projects. The rows come from `useProject`, which loads the record again
 * after a setup change, so an edit shows up here without any data being handed back. The header
 * with the picture leads to the page that replaces it.
 */
import { StyleSheet, View } from 'react-native';
import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, InfoHeading, InfoRows } from '#/records';
import { TextAction } from '#/records/TextAction';
import { hasProjectsModifyAllRight } from '#/rights/projectAuthority';
import type { ProjectDetails } from '#/services/projects';
import { PictureHeader } from './PictureHeader';
import { useProject } from './useProject';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { projectInfo: ProjectDetails; tenantId: Id } };
}

/**
 * Callers pass the untranslated title, which is translated here at each render. Do not wrap it in
 * `t` at the call as well.
 */
const row = (leftTitle: string, content?: string) => ({ leftTitle: t(leftTitle), content });
/**
 * A missing time, or 0, gives an empty text instead of being formatted as a date.
 */
const day = (title: string, time?: number) => row(title, time ? formatUnixtimestampSimple(time) : '');

/** All details of the project itself. */
export default function ProjectDetailPage({ navigation, route }: Props) {
  const { projectInfo, tenantId } = route.params;
  const { project, error, retry } = useProject(projectInfo, tenantId);
  // ProjectImagePage draws its picture straight from this `projectInfo`, so it must be the loaded
  // project. ProjectEditPage takes only the id from it and loads the record itself.
  const own = { projectInfo: project, tenantId };
  // Both headings open the same form, and the flag selects its fields: true for `basicFields`,
  // false for `furtherFields`. The label of the button includes the title, because two buttons
  // with the same text would otherwise sound alike to a screen reader.
  const heading = (title: string, isEditBasicInfo: boolean) => {
    const edit = () => storage.pushNext(navigation, 'ProjectEditPage', { ...own, isEditBasicInfo });
    return (
      <View style={styles.heading}>
        <InfoHeading text={t(title)} />
        {hasProjectsModifyAllRight() && (
          <TextAction text={t('编辑')} label={`${t('编辑')} ${t(title)}`} onPress={edit} />
        )}
      </View>
    );
  };
  return (
    <DetailFrame
      title={t('项目详情')}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
    >
      <PictureHeader project={project} onPress={() => storage.pushNext(navigation, 'ProjectImagePage', own)} />
      {heading('基本信息', true)}
      <InfoRows
        rows={[
          row('分期编码：', project.code),
          row('分期名称：', project.name),
          row('项目名称：', project.projectName),
          row('项目业态：', project.projectTypeName),
          row('区域：', project.regionName),
          row('所属组织：', project.deptName),
        ]}
      />
      {heading('更多信息', false)}
      <InfoRows
        rows={[
          row('项目规模：', project.scale),
          row('项目地址：', project.address),
          row('负责人：', project.responder),
          row('项目阶段：', project.projectStatusName),
          day('规划许可证获取：', project.planningPermitAcquiredTime),
          day('开工证获取日期：', project.constructionPermitAcquiredTime),
          day('计划开工日期：', project.plannedStart),
          day('实际开工日期：', project.actualStart),
          day('竣工备案日期：', project.actualEnd),
          day('入伙日期：', project.joinTime),
        ]}
      />
    </DetailFrame>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 10 },
});
