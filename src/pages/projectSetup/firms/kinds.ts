import { t } from '#/core/i18n';
import type { Partner, ProjectFirm } from '#/services/projectSetup';
import type { UnitType } from '#/services/projects';

/** The roles that a partner can have in a project. */
export const CORPS_TYPE_ENUM: readonly { coperationAuthEnum: UnitType; name: string }[] = [
  { coperationAuthEnum: 'JLDW', name: '监理单位' },
  { coperationAuthEnum: 'SGDW', name: '施工单位' },
  { coperationAuthEnum: 'SJDW', name: '设计单位' },
];

/** The builder's own departments cannot have any other role. */
export const rolesFor = ({ code }: Partner): typeof CORPS_TYPE_ENUM =>
  code === 'NBDW' ? [{ coperationAuthEnum: 'NBDW', name: '内部单位' }] : CORPS_TYPE_ENUM;

/** The name of a firm's role. Empty for roles that no partner can have. */
export const roleName = ({ coperationAuthEnum }: ProjectFirm): string => {
  const { name } = CORPS_TYPE_ENUM.find((one) => one.coperationAuthEnum === coperationAuthEnum) ?? {};
  return name ? t(name) : '';
};

export const iconOf = ({ coperationAuthEnum }: ProjectFirm) => `icon5_org_${coperationAuthEnum}`;

export const isInternal = ({ coperationCode }: ProjectFirm) => coperationCode === 'NBDW';

/** A placeholder for an empty group. */
const placeholder = (coperationCode: string, text: string): ProjectFirm => ({
  id: `none-${coperationCode}`,
  coperationCode,
  coperationName: text,
});
export const isPlaceholder = ({ id }: ProjectFirm) => String(id).startsWith('none-');

/** The builder's own departments first, then the other firms. An empty group gets a placeholder. */
export const inGroups = (firms: readonly ProjectFirm[]): ProjectFirm[] => {
  const own = firms.filter(isInternal);
  const others = firms.filter((firm) => !isInternal(firm));
  return [
    ...(own.length ? own : [placeholder('NBDW', t('暂无内部协作单位'))]),
    ...(others.length ? others : [placeholder('', t('暂无外部协作单位'))]),
  ];
};

export const groupOf = (firm: ProjectFirm): string => (isInternal(firm) ? t('内部单位') : t('外部单位'));
