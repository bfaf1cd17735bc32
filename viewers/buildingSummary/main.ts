/*
 * Draws a table of a building's floors and inspection types, with a button for the state of each
 * recorded pair. The host calls `setStatisticsData`, which indexes the records by floor and type,
 * builds the rows from that index and replaces the old table content. Pressing a button hands its
 * record back to the host through `callMessage`. Nothing is kept between calls, so each one must
 * bring the complete summary.
 */
import { stateTag } from '#/core/tokens';
import { t } from '../language/texts';

interface Entry {
  floorId: string | number;
  inspectionTypeId: string | number;
  state?: string;
}

interface Part {
  id: string | number;
  name: string;
}

/** The summary of a building from the server. Its fields are missing while it is loading. */
interface Summary {
  buildingName?: string;
  types?: Part[];
  /** From top to bottom. */
  floors?: Part[];
  records?: Entry[];
}

declare global {
  interface Window {
    callMessage?: (action: string, data?: unknown) => void;
    StatisticsJsBridge?: {
      setStatisticsData: (data: Summary, height: number, width: number) => void;
    };
  }
}

/**
 * A state that is not listed here, or is missing, is shown as not started and without colours of
 * its own.
 */
const looks: Record<string, { name: string; ground: string; text: string }> = {
  FINISHED: { name: '已完成', ...stateTag.done },
  PROCESSING: { name: '进行中', ...stateTag.waiting },
};

const make = <Tag extends keyof HTMLElementTagNameMap>(tag: Tag, text = '') => {
  const element = document.createElement(tag);
  element.textContent = text;
  return element;
};

/**
 * As text, the ids 3 and '3' match, whichever form the server uses. The space keeps pairs apart:
 * floor 1 with type 23 gives '1 23', floor 12 with type 3 gives '12 3'.
 */
const keyOf = (floor: string | number, type: string | number) => `${floor} ${type}`;

function cellOf(record: Entry | undefined, label: string) {
  const cell = make('td');
  // Without a record the cell stays empty, which differs from a record that has not been started.
  if (!record) return cell;
  const look = looks[record.state ?? ''];
  const button = make('button', t(look?.name ?? '未开始'));
  button.type = 'button';
  // The visible text is only the state, so the label adds the floor and type for screen readers.
  button.setAttribute('aria-label', `${label} ${button.textContent}`);
  if (look) Object.assign(button.style, { background: look.ground, color: look.text });
  button.onclick = () => window.callMessage?.('showSummaryDetail', record);
  cell.append(button);
  return cell;
}

const heading = (scope: 'col' | 'row', text = '') => Object.assign(make('th', text), { scope });

/** Rows fill the height of the window, but are never too low for a finger. */
const rowHeight = (height: number, count: number) => Math.min(48, Math.max(36, (height - 50) / count - 3));

window.StatisticsJsBridge = {
  setStatisticsData: ({ types = [], floors = [], records = [] }, height) => {
    // If two records have the same floor and type, the later one wins.
    const known = new Map(records.map((record) => [keyOf(record.floorId, record.inspectionTypeId), record]));
    const rows = floors.map((floor) => {
      const row = make('tr');
      row.append(
        heading('row', floor.name),
        ...types.map((type) => cellOf(known.get(keyOf(floor.id, type.id)), `${floor.name} ${type.name}`)),
      );
      return row;
    });
    // The `|| 1` prevents a division by zero without floors. At a height of 800, 10 floors give
    // 72, limited to 48, and 20 floors give 34.5, raised to 36.
    document.body.style.setProperty('--row', `${rowHeight(height, floors.length || 1)}px`);
    const names = types.map(({ name }) => heading('col', name));
    // The first, empty heading stands above the column of floor names. It is left out if there are
    // no types.
    document.getElementById('types')?.replaceChildren(...(types.length ? [heading('col'), ...names] : []));
    document.getElementById('floors')?.replaceChildren(...rows);
  },
};
