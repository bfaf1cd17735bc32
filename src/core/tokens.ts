/** Design tokens of the whole client. Colours that a tenant's theme can change are in `AppTheme`, all others here. */
export const color = {
  text: '#333333',
  textStrong: 'rgba(0, 0, 0, 0.85)',
  textSecond: '#666666',
  /** Placeholders and grey hints, dark enough to be readable in sunlight. */
  hint: '#667085',
  /** Borders and icons of controls, with a contrast of at least 3:1 on white. */
  control: '#7D8797',
  white: '#ffffff',
  black: '#000000',
  page: '#f8f8f8',
  row: '#ffffff',
  line: '#f2f2f2',
  lineIndented: '#eeeeee',
  lineDay: '#e6e6e6',
  dialogCancel: '#000000',
  // Both are dark enough to be readable on white.
  dialogConfirm: '#D43C3A',
  dialogDelete: '#E00000',
  buttonDisabled: '#C8C8C8',
  error: '#F55353',
  errorGround: '#FFF3F3',
  errorText: '#C8341F',
  good: '#70C070',
  bad: '#FF4F4F',
  open: '#FFA544',
  tabIcon: '#B8BCC6',
  tabText: '#313F51',
  tabStrip: '#3e4f66',
  badge: '#E00000',
  /** Visible on white and on the coloured header. */
  badgeDot: '#FF460D',
  dialogLayer: 'rgba(0, 0, 0, 0.5)',
  spinnerLayer: 'rgba(0, 0, 0, 0.2)',
  toast: 'rgba(0, 0, 0, 0.75)',
  banner: 'rgba(0, 0, 0, 0.75)',
} as const;

/** A state is always shown as text on a coloured tag, never by colour alone. */
export const stateTag = {
  act: { text: '#C8341F', ground: '#FDECEA' },
  waiting: { text: '#AD5700', ground: '#FFF4E0' },
  done: { text: '#157A3D', ground: '#E7F6EC' },
  draft: { text: '#4E5969', ground: '#EEF1F5' },
} as const;

export const font = { tag: 10, note: 12, body: 14, value: 16, title: 17, dialogButton: 18 } as const;
export const lineHeight = (size: number) => Math.round(size * 1.4);
/** Text follows the system's font size up to this factor. */
export const maxFontScale = 1.3;

export const size = {
  button: 40,
  buttonSmall: 30,
  buttonInCard: 28,
  row: 57,
  settingsRow: 50,
  choiceRow: 48,
  dialogButton: 44,
  /** Minimum size for a tap with gloves. */
  target: 44,
  header: 56,
  photoTile: 80,
  icon: 24,
  iconSmall: 18,
  badge: 20,
} as const;

/** Maximum width of a page's content in wide windows: for forms, for reading, and for two columns. */
export const column = { form: 640, reading: 840, pair: 1120 } as const;
const inMiddle = { width: '100%', alignSelf: 'center' } as const;
/** Centres content and limits its width. */
export const inColumn = {
  form: { ...inMiddle, maxWidth: column.form },
  reading: { ...inMiddle, maxWidth: column.reading },
} as const;
/** Minimum window widths for dialogs instead of sheets, and for two sections side by side. */
export const wideWindow = { dialogs: 768, sections: 900 } as const;
export const space = { target: 8, card: 12, settings: 16, row: 20 } as const;
export const radius = { toast: 8, card: 8, settingsCard: 12, buttonSmall: 15, button: 20 } as const;
