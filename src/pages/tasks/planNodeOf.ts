import type { Id } from '#/core/ids';
import type { ApprovalTask } from '#/services/tasks';

/** The node of a plan that a task is about. It is stored as JSON text within JSON text. */
export function planNodeOf({ extData }: ApprovalTask): { planId?: Id; taskId: Id } | undefined {
  if (!extData) return undefined;
  try {
    const { planId, id } = Object(JSON.parse(Object(JSON.parse(extData)).moduleComponentData));
    return id ? { planId, taskId: id } : undefined;
  } catch {
    return undefined;
  }
}
