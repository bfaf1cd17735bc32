import { useWindowDimensions } from 'react-native';
import { AppTheme } from '#/core/theme';
import { space } from '#/core/tokens';

const widest = 130;
/** Room between the edge of a card and its tiles. */
export const cardPadding = 6;

export interface TileLayout {
  /** Of all tiles of a row together. */
  rowWidth: number;
  columns: number;
  tileWidth: number;
}

/** Four apps stand side by side on a phone, three on a very narrow one; wide windows hold more of them, not larger ones. */
export const tileLayout = (windowWidth: number): TileLayout => {
  const rowWidth = windowWidth - 2 * (space.card + cardPadding);
  const columns = Math.max(windowWidth > 320 ? 4 : 3, Math.floor(rowWidth / widest));
  return { rowWidth, columns, tileWidth: Math.min(Math.floor(rowWidth / columns), widest) };
};

export const useTileLayout = (): TileLayout => tileLayout(useWindowDimensions().width);

const iconSize = 60;
/** The name with the room around it. */
const titleHeight = 43;

export const iconShape = () => ({
  width: iconSize,
  height: iconSize,
  borderRadius: iconSize / 2,
  ...AppTheme.themeConfig.iconStyle,
});

export const tileHeight = (): number => iconShape().height + titleHeight;
