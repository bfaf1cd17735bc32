import { AppTheme, type ThemeLayout } from '#/core/theme';
import { space } from '#/core/tokens';
import { useSectionWidth } from '../mainPage/layout';

const widest = 130;
/** The space between the edge of a card and its tiles. */
export const cardPadding = 6;

interface TileLayout {
  /** The width of all tiles in a row together. */
  rowWidth: number;
  columns: number;
  tileWidth: number;
}

/** The layout for a number of apps in a phone's row. Wide windows show more tiles, not larger ones. */
export const tileLayout = (width: number, onPhone = width > 320 ? 4 : 3): TileLayout => {
  const rowWidth = width - 2 * (space.card + cardPadding);
  const columns = Math.max(onPhone, Math.floor(rowWidth / widest));
  return { rowWidth, columns, tileWidth: Math.min(Math.floor(rowWidth / columns), widest) };
};

export const useTileLayout = (onPhone?: number): TileLayout => tileLayout(useSectionWidth(), onPhone);

/** The height of the name with the space around it. */
const titleHeight = 43;

/** The client's own icons already have a shape. Other pictures are clipped to that of the theme. */
const shapeOf = (icon = '', size: number, themed: ThemeLayout['iconStyle'] = {}) => {
  const { borderRadius = size / 2, ...own } = themed;
  return { width: size, height: size, ...own, borderRadius: icon.includes('://') ? borderRadius : 0 };
};

export const tileIcon = (icon?: string) => shapeOf(icon, 60, AppTheme.themeConfig.iconStyle);
export const rowIcon = (icon?: string) => shapeOf(icon, 40, AppTheme.themeConfig.iconSettingStyle);

export const tileHeight = (): number => tileIcon().height + titleHeight;
