/** Colours of icons that are shown as they are. Icons that a page tints are drawn in any of them. */
export const ink = {
  white: '#ffffff',
  black: '#1f2937',
  text: '#313F51',
  gray: '#8A94A6',
  pale: '#C8CDD6',
  primary: '#006BF1',
  blue: '#2F7BF5',
  orange: '#F26F52',
  green: '#1DA95A',
  purple: '#5C6BE2',
  teal: '#0E9AA7',
  amber: '#E8920C',
  red: '#E5484D',
};
