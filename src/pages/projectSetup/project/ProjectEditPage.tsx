import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { perform, StepPage, type StepPageProps } from '#/records';
import { adminDeptsChildren } from '#/services/organisation';
import { createProject, editProject } from '#/services/projectSetup';
import { getProjectInfo } from '#/services/projects';
import { findUserTenant } from '#/services/tenant';
import { requireList } from '#/transport/request';
import {
  basicFields,
  changedProject,
  furtherFields,
  lacksBasics,
  newProject,
  type ProjectRecord,
} from './projectFields';

interface Params {
  /** Without an id it is a new one. */
  projectInfo: { id?: Id };
  tenantId: Id;
  /** False for all that is not needed to find the project. */
  isEditBasicInfo?: boolean;
}

/** A tenant that has an organisation of its own name puts its projects there, any other into one of its groups. */
const loadOwners = async (tenantId: Id) => {
  const name = findUserTenant(tenantId)?.tenantName;
  const own = name ? requireList(await adminDeptsChildren(name, null, '', tenantId)) : [];
  return own.length === 1 ? own : requireList(await adminDeptsChildren(null, null, 'GROUP', tenantId));
};

/** A new project, or what is known of one. */
export default function ProjectEditPage({ navigation, route }: StepPageProps<Params>) {
  const { projectInfo, tenantId, isEditBasicInfo = true } = route.params;
  const { id } = projectInfo;
  const load = async (): Promise<ProjectRecord | undefined> => {
    const [record, depts] = await Promise.all([getProjectInfo(id, true, tenantId), loadOwners(tenantId)]);
    return record ? { ...record, depts } : undefined;
  };
  const edit = async (projectId: Id, project: { name?: string }, submitKey: string) => {
    await editProject(projectId, project, tenantId, submitKey);
    if (project.name) storage.renameProject(projectId, project.name);
  };
  const save = (values: object, record: ProjectRecord, submitKey: string) =>
    id
      ? perform(() => edit(id, changedProject(record, values), submitKey), {
          busy: t('...'),
          done: t('修改成功'),
          failed: t('修改失败'),
        })
      : perform(() => createProject(newProject(values), tenantId, submitKey), {
          busy: t('...'),
          done: t('新建成功'),
          failed: t('创建失败'),
        });
  return (
    <StepPage<ProjectRecord>
      navigation={navigation}
      route={route}
      title={t('项目基本信息')}
      question={id ? 'editing' : 'creating'}
      isShared={!!id}
      load={load}
      fields={(_form, record) => (isEditBasicInfo ? basicFields(record) : furtherFields(record))}
      check={(values, record) => lacksBasics(record, values)}
      send={save}
      buttons={() => [{ text: t('保存'), tone: 'main' }]}
    />
  );
}
