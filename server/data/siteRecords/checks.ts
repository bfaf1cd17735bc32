/*
 * Creates identity checks for each project, 23 for the first and one for each other, by going
 * through the workers in turn. They lie six hours apart, newest first.
 */
import { projects } from '../projects';
import { workers } from './workers';

/** The result of checking a worker's identity. */
export interface StaffCheck {
  id: number;
  projectId: string;
  identification: string;
  name: string;
  qualified: 'PERSONAL_CERTIFICATE_MATCHED' | 'PERSONAL_CERTIFICATE_NOT_MATCHED';
  description?: string;
  files?: { objectId: string }[];
  createTime: number;
}

const hour = 3_600_000;

export const staffChecks = (startedAt: number): StaffCheck[] =>
  projects(startedAt).flatMap(({ id: projectId }, project) =>
    Array.from({ length: project ? 1 : 23 }, (_, index): StaffCheck => {
      const { idCardNum = '', userName = '' } = workers[index % workers.length] ?? {};
      // Indexes 4, 9, 14 and 19 fail, so only the first project has failed checks. These alone get
      // a description and a file.
      const isWrong = index % 5 === 4;
      return {
        id: (project + 1) * 1000 + index,
        projectId,
        identification: idCardNum,
        name: userName,
        qualified: isWrong ? 'PERSONAL_CERTIFICATE_NOT_MATCHED' : 'PERSONAL_CERTIFICATE_MATCHED',
        ...(isWrong && { description: '证书过期', files: [{ objectId: 'ob-1' }] }),
        createTime: startedAt - index * 6 * hour,
      };
    }),
  );
