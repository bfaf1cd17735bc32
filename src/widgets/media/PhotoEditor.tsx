/*
 * Shows the photo as large as fits, collects strokes and texts as a list of marks, and draws them
 * on a transparent layer above it. A third view on top receives the touches and turns them into
 * marks, depending on the mode. On completion, only the layer with the marks is captured and then
 * combined with the photo file, so the screen copy of the photo is never part of the result.
 * `PhotoCompositor` is rendered here along with the editor.
 */
import { useRef, useState } from 'react';
import { type GestureResponderEvent, Image, Pressable, StyleSheet, type TextStyle, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Polyline } from 'react-native-svg';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { PhotoCompositor } from '#/platform/media/PhotoCompositor';
import { combineImage } from '#/platform/media/picture';
import { snapshot } from '#/platform/media/snapshot';
import { AppText } from '../AppText';
import { ActionInputModal } from '../dialogs/ActionInputModal';
import { Toast } from '../overlay/Toast';
import { containedSize, type Size } from './containedSize';
import { EdgedText } from './EdgedText';

export type EditMode = 'pencil' | 'text';

interface Props {
  /** Path of the photo. */
  path: string;
  /** Address at which the photo can be shown. */
  url: string;
  /**
   * Only its proportions matter for the layout here, through `containedSize`.
   */
  photo: Size;
  mode: EditMode;
  /**
   * Receives the original `path` if nothing was drawn.
   */
  onDone: (path: string) => void;
  onLeave: () => void;
}

/**
 * Coordinates count from the top left corner of the displayed photo, in layout units and not in
 * pixels of the file. `points` is a flat list of x and y in turn: a stroke from (10, 20) to (12,
 * 25) is [10, 20, 12, 25].
 */
type Mark = { kind: 'pencil'; points: number[] } | { kind: 'text'; x: number; y: number; text: string };

interface ChoiceProps {
  text: string;
  /**
   * Given only for the two modes. Undo, cancel and done leave it undefined, because they are
   * actions and not switches.
   */
  active?: boolean;
  /** Highlights the main action. */
  isMain?: boolean;
  onPress: () => void;
}

/**
 * Later styles win, so the main colour would cover the active one. The theme colour is read during
 * rendering, not once when the styles are created.
 */
const Choice = ({ text, active, isMain, onPress }: ChoiceProps) => (
  <Pressable
    role="button"
    aria-pressed={active}
    style={({ pressed }) => [
      styles.choice,
      active && styles.active,
      isMain && [styles.main, { backgroundColor: AppTheme.primaryColor }],
      pressed && styles.pressed,
    ]}
    onPress={onPress}
  >
    <AppText style={[styles.choiceText, active && styles.activeText]}>{text}</AppText>
  </Pressable>
);

/** Lets the user draw and write on a photo. The result is a new photo of the same size. */
export function PhotoEditor({ path, url, photo, mode: firstMode, onDone, onLeave }: Props) {
  const insets = useSafeAreaInsets();
  const [mode, setMode] = useState(firstMode);
  // In the order in which they were made. The last one is the stroke that grows during a drag, and
  // the one that undo removes as a whole.
  const [marks, setMarks] = useState<Mark[]>([]);
  // The space between the top and the buttons, unknown until the first layout. Until then no photo
  // is shown and nothing can be drawn.
  const [room, setRoom] = useState<Size>();
  const layer = useRef<View>(null);
  // A photo of 4000 × 3000 in a room of 400 × 600 gets the scale min(0.1, 0.2) = 0.1 and so a box
  // of 400 × 300. The photo, the marks and the touch area all share this box, so their coordinates
  // agree.
  const box = room && containedSize(photo, room);

  // Builds on the latest list, because a text arrives only when its dialog is confirmed, long
  // after the render that opened it.
  const add = (mark: Mark) => setMarks((all) => [...all, mark]);
  const write = (x: number, y: number) => {
    // Text of nothing but spaces adds no mark. The position is that of the tap that opened the
    // dialog.
    const onPress = (_event: unknown, text: string) => text.trim() && add({ kind: 'text', x, y, text: text.trim() });
    ActionInputModal.showConfirm(t('请输入文字'), null, {}, { onPress });
  };
  // Starts a stroke with a single point, which `draw` then extends, or asks for a text at this
  // position.
  const begin = ({ nativeEvent: { locationX: x, locationY: y } }: GestureResponderEvent) => {
    if (mode === 'pencil') add({ kind: 'pencil', points: [x, y] });
    else write(x, y);
  };
  const draw = ({ nativeEvent: { locationX: x, locationY: y } }: GestureResponderEvent) =>
    setMarks((all) => {
      // Replaces the last stroke with a longer copy instead of changing it, so that React sees a
      // new list. In text mode, or if the last mark is not a stroke, the same list is returned and
      // a drag changes nothing.
      const last = all.at(-1);
      if (mode !== 'pencil' || last?.kind !== 'pencil') return all;
      return [...all.slice(0, -1), { ...last, points: [...last.points, x, y] }];
    });

  const finish = async () => {
    // Without marks there is nothing to combine, so the photo is handed back unchanged.
    if (!box || marks.length === 0) return onDone(path);
    Toast.loading(t('正在处理'), 0);
    try {
      // The snapshot must be complete before it can be combined. The offsets are 0 because the
      // captured layer starts at the corner of the box, and the box tells how large the photo was
      // on screen.
      onDone(await combineImage(path, await snapshot(layer), { ...box, pageX: 0, pageY: 0 }, box));
      Toast.hide();
    } catch (error) {
      // The editor stays open with its marks, so the user can try again or leave.
      console.error('The marks could not be drawn into the photo', error);
      Toast.fail(t('图片处理失败'));
    }
  };

  return (
    <View style={[styles.page, { paddingTop: insets.top, paddingBottom: insets.bottom + 8 }]}>
      <View style={styles.room} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout)}>
        {box && (
          <View style={box}>
            <Image source={{ uri: url }} style={StyleSheet.absoluteFill} />
            <View ref={layer} collapsable={false} style={[StyleSheet.absoluteFill, styles.marks]}>
              <Svg width={box.width} height={box.height}>
                {marks.map(
                  (mark, index) =>
                    mark.kind === 'pencil' && (
                      // biome-ignore lint/suspicious/noArrayIndexKey: marks are only added and removed at the end
                      <Polyline key={index} points={mark.points} fill="none" stroke={color.dialogDelete} {...line} />
                    ),
                )}
              </Svg>
              {marks.map(
                (mark, index) =>
                  mark.kind === 'text' && (
                    // biome-ignore lint/suspicious/noArrayIndexKey: marks are only added and removed at the end
                    <EdgedText key={index} text={mark.text} place={textPlace(mark, box)} />
                  ),
              )}
            </View>
            <View
              style={StyleSheet.absoluteFill}
              aria-label={t('在照片上标注')}
              onStartShouldSetResponder={() => true}
              onResponderTerminationRequest={() => false}
              onResponderGrant={begin}
              onResponderMove={draw}
            />
          </View>
        )}
      </View>
      <View style={styles.bar}>
        <Choice text={t('画笔')} active={mode === 'pencil'} onPress={() => setMode('pencil')} />
        <Choice text={t('文字')} active={mode === 'text'} onPress={() => setMode('text')} />
        <Choice text={t('撤销')} onPress={() => setMarks((all) => all.slice(0, -1))} />
      </View>
      <View style={styles.bar}>
        <Choice text={t('取消')} onPress={onLeave} />
        <Choice text={t('完成')} isMain onPress={finish} />
      </View>
      <PhotoCompositor />
    </View>
  );
}

/** A text starts at the position of the tap, or ends there in the right half of the photo. */
const textPlace = ({ x, y }: { x: number; y: number }, { width }: Size): TextStyle =>
  x < width / 2 ? { top: y, left: x, right: 0 } : { top: y, left: 0, right: width - x, textAlign: 'right' };

/**
 * Round caps and joins keep the strokes smooth where a quick drag leaves points far apart.
 */
const line = { strokeWidth: 4, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.black },
  bar: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingHorizontal: 12, paddingTop: 8 },
  choice: {
    minWidth: 80,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.card,
  },
  choiceText: { color: color.white, fontSize: font.value },
  active: { backgroundColor: color.white },
  activeText: { color: color.text, fontWeight: 'bold' },
  main: { flex: 1 },
  pressed: { opacity: 0.6 },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  marks: { pointerEvents: 'none', overflow: 'hidden' },
});
