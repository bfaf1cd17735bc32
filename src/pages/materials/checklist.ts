import { PSK_STD_DATA } from '#/core/constants';
import type { FacilityVerdict } from '#/services/materials';
import type { AttachmentRecord } from '#/transport/uploads';

type Files = readonly Partial<AttachmentRecord>[];

export interface ChecklistItem {
  id: string | number;
  name: string;
  checked: boolean;
  imageFiles?: Files;
}

/** The list that a text holds, or nothing where it holds something else. */
export const listIn = <Item>(text: string): Item[] | undefined => {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? list : undefined;
  } catch {
    // Older records have plain text there.
    return undefined;
  }
};

/** Files that a record keeps as text. */
export const filesIn = (text?: string): Partial<AttachmentRecord>[] => listIn(text || '[]') ?? [];

/** What was checked on a delivery, and whether it was right; older verdicts only name what was. */
export function convertAcceptanceContent(asked?: string, verdict?: FacilityVerdict): ChecklistItem[] {
  if (!verdict) return [];
  // An empty text says that nothing was right.
  const { acceptanceContent = '[]' } = verdict;
  const found = listIn<ChecklistItem>(acceptanceContent);
  if (found) return found;
  const passed = PSK_STD_DATA.splitData(acceptanceContent);
  return PSK_STD_DATA.splitData(asked).map((name, index) => ({
    id: index + 1,
    name,
    checked: passed.includes(name),
  }));
}
