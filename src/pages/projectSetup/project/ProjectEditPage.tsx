import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { perform, StepPage, type StepPageProps } from '#/records';
import { adminDeptsChildren } from '#/services/organisation';
import { createProject, editProject } from '#/services/projectSetup';
import { getProjectInfo } from '#/services/projects';
import { findUserTenant } from '#/services/tenant';
import {
  basicFields,
  changedProject,
  furtherFields,
  lacksBasics,
  newProject,
  type ProjectRecord,
} from './projectFields';

interface Params {
  /** A new project has no id. */
  projectInfo: { id?: Id };
  tenantId: Id;
  /** True for the basic data, false for the other details. */
  isEditBasicInfo?: boolean;
}

/** If the tenant has an organisation of the same name, its projects belong there, otherwise to one of its groups. */
const loadOwners = async (tenantId: Id) => {
  const name = findUserTenant(tenantId)?.tenantName;
  const own = name ? await adminDeptsChildren(name, null, '', tenantId) : [];
  return own.length === 1 ? own : await adminDeptsChildren(null, null, 'GROUP', tenantId);
};

/** The form for a new project, or for the details of an existing one. */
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
