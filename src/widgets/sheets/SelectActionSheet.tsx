import type { ReactElement } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { QRNActionSheet } from './QRNActionSheet';
import { SelectList } from './SelectList';

/** Leaves a part of the page visible, so that the user knows what the choice is for. */
function TwoThirds({ children }: { children: ReactElement }) {
  const { height } = useWindowDimensions();
  return <View style={{ maxHeight: (height * 2) / 3 }}>{children}</View>;
}

const nameOf = (item: unknown): string => {
  const { name, text } = Object(item) as { name?: unknown; text?: unknown };
  return String(name ?? text ?? item);
};

interface Options<T> {
  getItemText?: (item: T, index: number) => string;
  /** Adds a search field. */
  search?: boolean;
}

const { close } = QRNActionSheet;

/** Lets the user choose from a list at the bottom of the window. */
export const SelectActionSheet = {
  /** A single choice. `selectedIndex` is marked, -1 marks none. Returns the key of the sheet. */
  show: <T,>(
    title: string | null,
    items: T[],
    selectedIndex: number,
    onSelect: (item: T, index: number) => void,
    { getItemText = nameOf, search }: Options<T> = {},
  ): string =>
    QRNActionSheet.show(
      <TwoThirds>
        <SelectList
          {...{ title, items, search }}
          chosen={new Set([selectedIndex])}
          itemText={getItemText}
          onClose={close}
          onDone={([index = -1]) => {
            close();
            const item = items[index];
            if (item !== undefined) onSelect(item, index);
          }}
        />
      </TwoThirds>,
      title ?? undefined,
    ),

  /** Multiple choices, which also get the member `selected`. Items that match one in `chosen` are ticked at first. */
  showMultiSelect: <T extends object>(
    title: string | null,
    items: T[],
    chosen: T[] | null | undefined,
    done: (ticked: T[]) => void,
    same: (a: T, b: T) => boolean = Object.is,
    itemText: (item: T, index: number) => string = nameOf,
    multiple = true,
  ): void => {
    const start = items.flatMap((item, index) => (chosen?.some((other) => same(item, other)) ? [index] : []));
    QRNActionSheet.show(
      <TwoThirds>
        <SelectList
          {...{ title, items, itemText, multiple }}
          chosen={new Set(start)}
          onClose={close}
          onDone={(indexes) => {
            close();
            items.forEach((item, index) => {
              Object.assign(item, { selected: indexes.includes(index) });
            });
            done(items.filter((_, index) => indexes.includes(index)));
          }}
        />
      </TwoThirds>,
      title ?? undefined,
    );
  },

  close,
};
