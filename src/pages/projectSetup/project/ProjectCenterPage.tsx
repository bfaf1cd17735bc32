/*
 * Leads from one project to the pages for its details, buildings, sections, companies and members,
 * and lets a user with the right delete it. `useProject` gives the data passed in at first and the
 * loaded record later, and the pages opened from here receive whichever is current. Deletion
 * starts in `askToRemove`, which turns away the current project and otherwise prepares a question,
 * and is carried out by `remove`.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { PageName } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, perform, runAction } from '#/records';
import { hasProjectsDeleteAllRight } from '#/rights/projectAuthority';
import { deleteProject } from '#/services/projectSetup';
import type { ProjectDetails } from '#/services/projects';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { BarItems } from '#/widgets/header/BarItems';
import { EntryRow } from '../EntryRow';
import { PictureHeader } from './PictureHeader';
import { useProject } from './useProject';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { projectInfo: ProjectDetails; tenantId: Id } };
}

/** The parts of a project, each with its own page. */
export default function ProjectCenterPage({ navigation, route }: Props) {
  const { projectInfo, tenantId } = route.params;
  const { id } = projectInfo;
  const { project, error, retry } = useProject(projectInfo, tenantId);
  // One object serves all the pages opened here: the detail page reads `projectInfo`, while
  // `SetupParams` asks for `projectId`.
  const own = { projectInfo: project, projectId: id, tenantId };
  const open = (page: PageName) => () => storage.pushNext(navigation, page, own);

  const remove = async () => {
    const texts = { busy: t('...'), done: t('删除成功'), failed: t('删除失败') };
    // After a failure nothing else happens: the local project data stays untouched and the page
    // stays open. Only a finished deletion may reach the two calls below.
    if (!(await perform(() => deleteProject(id, tenantId), texts))) return;
    storage.renameProject(id);
    storage.goBack(navigation, route.key);
  };
  const askToRemove = () => {
    // Checked at the press and not while rendering, so it uses the project that is current at that
    // moment. The user must switch to another project before deleting this one.
    if (storage.isCurrentProject(id)) {
      const reason = t('暂不支持直接删除已经选择项目，请先切换至其他项目，再进行删除操作！');
      ActionModal.alertTip(t('提示？'), reason, { text: t('关闭') });
      return;
    }
    // Names the project as last loaded, which can differ from the name passed to the page.
    const text = `“${project.name}”\n${t('删除后将无法恢复！')}`;
    const question = { title: t('确定要彻底删除吗？'), text, confirm: t('彻底删除') };
    runAction({ text: t('删除'), question, onPress: () => void remove() });
  };
  return (
    <DetailFrame
      title={t('项目设置')}
      right={hasProjectsDeleteAllRight() && <BarItems.RightBarItem text={t('删除')} onPress={askToRemove} />}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
    >
      <PictureHeader
        project={project}
        note={`${t('项目业态：')}${project.projectTypeName ?? ''}`}
        onPress={open('ProjectDetailPage')}
      />
      <EntryRow icon="icon_main_building" title={t('楼栋楼层')} note={t('楼栋楼层')} onPress={open('BuildListPage')} />
      <EntryRow
        icon="icon_main_layers"
        title={t('标段划分')}
        note={t('项目标段信息')}
        onPress={open('SegmentListPage')}
      />
      <EntryRow
        icon="icon_participant_sg"
        title={t('协作单位')}
        note={t('项目涉及的单位信息')}
        onPress={open('CoperationCorpListPage')}
      />
      <EntryRow
        icon="icon_main_visitors"
        title={t('项目成员')}
        note={t('项目参与人员')}
        onPress={open('MemberCorpListPage')}
      />
    </DetailFrame>
  );
}
