import { t } from '#/core/i18n';

/** The content of a login code: the user's session, the project and the meeting to join. */
interface LoginCode {
  token: string;
  tenantId: string;
  projectId: string;
  meeting: Record<'timestamp' | 'tenantId' | 'projectId' | 'creatorId' | 'taskId' | 'roomId' | 'params', string>;
}

const form = /^([a-z\d]+):\/\/[^?]+\?&?(\d+)&([^&]+)&(\d*)&(\d*)&(\d*)&(\d*)&([\d_]*)&?([^&]*)/;

/** Parses a login code. If it is invalid, throws an error with a message for the user. */
export const readLoginCode = (text: string, now = Date.now()): LoginCode => {
  const [, scheme, timestamp, token, tenantId, projectId, creatorId, taskId, roomId, params] = form.exec(text) ?? [];
  if (!timestamp || !token) throw new Error(t('二维码无效！'));
  const problems = [
    scheme !== 'qrn' && t('二维码Invalid'),
    Number(timestamp) < now && t('二维码已经过期'),
    !tenantId && t('租户信息为空'),
    !projectId && t('项目信息为空'),
    !creatorId && t('主持人信息为空'),
    !taskId && t('任务信息为空'),
    !roomId && t('会议信息为空'),
  ].filter(Boolean);
  if (problems.length) throw new Error(t('无效二维码, {{problems}}', { problems: problems.join() }));
  const meeting = { timestamp, tenantId, projectId, creatorId, taskId, roomId, params };
  return { token, tenantId, projectId, meeting } as LoginCode;
};
