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

/** Parses a list that is stored as text. Returns undefined if the text contains something else. */
export const listIn = <Item>(text: string): Item[] | undefined => {
  try {
    const list: unknown = JSON.parse(text);
    return Array.isArray(list) ? list : undefined;
  } catch {
    // Older records contain plain text.
    return undefined;
  }
};

/** Files that a record stores as text. */
export const filesIn = (text?: string): Partial<AttachmentRecord>[] => listIn(text || '[]') ?? [];

/** The checked items of a delivery with their results. Older records contain only the names of those that passed. */
export function convertAcceptanceContent(asked?: string, verdict?: FacilityVerdict): ChecklistItem[] {
  if (!verdict) return [];
  // An empty text means that no item has passed.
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
