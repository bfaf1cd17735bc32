/*
 * Draws one part of a history entry, chosen by `showType`: the header with the person and the
 * step, a text, pictures or a labelled line. `HistoryEntry` stacks several of these to build a
 * whole entry and gives each one just the props that its part reads. Texts and pictures are
 * indented so that they begin below the person's name instead of the avatar.
 */
import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, lineHeight, size, space, stateTag } from '#/core/tokens';
import { SimpleNetImagesView } from '#/media/NetImagesView';
import type { BillFileRecord } from '#/services/bills';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { CallPhoneView } from './CallPhoneView';
import type { StateColours } from './RecordCard';

interface Props {
  /** The part of the entry to draw. Any other text draws a labelled line. */
  showType: 'user' | 'description' | 'images' | 'image' | (string & {});
  userName?: string;
  /**
   * Without it the header shows the default avatar icon.
   */
  userImage?: string;
  userPhone?: string;
  /**
   * Drawn as it is, so the caller has to format it first.
   */
  actionDate?: string;
  /** Name of the step. */
  actionText?: string;
  /** Colours of the step's name. */
  actionColours?: StateColours;
  /** Called when the user presses the header. */
  onPress?: () => void;
  description?: string;
  /** Emphasises the text because it is the record's subject (`strong`) or a problem (`alarming`). */
  strong?: boolean;
  /**
   * Only labelled lines read this, just as only descriptions read `strong`.
   */
  alarming?: boolean;
  /**
   * Small text below the description. If there is only a date, the empty description line is left
   * out; if both are missing, that line stays.
   */
  descriptionDate?: string;
  url?: BillFileRecord;
  /**
   * For "images", while `url` is for "image". Both end in `Pictures`, which draws nothing for an
   * empty list.
   */
  urls?: readonly BillFileRecord[];
  leftTitle?: string;
  content?: ReactNode;
}

/**
 * With the header's gap of 10, the name begins 35 + 10 = 45 to the right of the avatar's left
 * edge, which is the margin of texts and pictures. `HistoryEntry` has the 45 as a plain number for
 * its attachments, so change both together.
 */
const AVATAR = 35;

function Header({ userName, userImage, userPhone, actionDate, actionText, onPress, ...props }: Props) {
  // A step without colours of its own looks like a draft.
  const colours = props.actionColours ?? stateTag.draft;
  const parts = (
    <>
      <Image source={userImage ? { uri: userImage } : loadIcon('icon5_user_avatar')} style={styles.avatar} />
      <View style={styles.who}>
        <View style={styles.nameLine}>
          <AppText numberOfLines={1} style={styles.name}>
            {userName}
          </AppText>
          {!!userPhone && <CallPhoneView phone={userPhone} />}
        </View>
        <AppText style={styles.small}>{actionDate}</AppText>
      </View>
      {!!actionText && (
        <AppText style={[styles.step, { color: colours.text, backgroundColor: colours.ground }]}>{actionText}</AppText>
      )}
    </>
  );
  // Without a handler the header is a plain view, so screen readers don't announce a button that
  // does nothing.
  if (!onPress) return <View style={styles.header}>{parts}</View>;
  return (
    <Pressable role="button" style={styles.header} onPress={onPress}>
      {parts}
    </Pressable>
  );
}

/** URLs in a record may have expired, so pictures are loaded by their ids. */
const Pictures = ({ files }: { files: readonly BillFileRecord[] }) =>
  files.length ? (
    <SimpleNetImagesView files={files.map((file) => ({ ...file, url: undefined }))} style={styles.pictures} />
  ) : null;

/** One part of an entry in a bill's history. */
export function InspectionProgressItemView(props: Props) {
  const { showType, description, descriptionDate, url, urls = [] } = props;
  switch (showType) {
    case 'user':
      return <Header {...props} />;
    case 'images':
      return <Pictures files={urls} />;
    case 'image':
      return <Pictures files={url ? [url] : []} />;
    case 'description':
      return (
        <View style={styles.texts}>
          {(!!description || !descriptionDate) && (
            <AppText style={[styles.description, props.strong && styles.strong]}>{description}</AppText>
          )}
          {!!descriptionDate && <AppText style={styles.small}>{descriptionDate}</AppText>}
        </View>
      );
    // `showType` accepts any string, so the compiler doesn't report a misspelt part: it ends up
    // here and is drawn as a line with `leftTitle` and `content`. `HistoryEntry` passes "line".
    default:
      return (
        <View style={[styles.texts, styles.labelled]}>
          <AppText style={[styles.small, styles.label]}>{props.leftTitle}</AppText>
          <AppText style={[styles.description, styles.content, props.alarming && styles.alarming]}>
            {props.content}
          </AppText>
        </View>
      );
  }
}

/**
 * `overflow: 'hidden'` in `step` is needed for iOS, where the background of a text otherwise
 * ignores the rounded corners.
 */
const styles = StyleSheet.create({
  header: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: space.row },
  avatar: { width: AVATAR, height: AVATAR, borderRadius: AVATAR / 2 },
  who: { flex: 1 },
  nameLine: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flexShrink: 1, color: color.text, fontSize: font.value, fontWeight: 'bold' },
  step: {
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: font.note,
  },
  texts: { marginLeft: AVATAR + 10, paddingHorizontal: space.row, paddingTop: 6 },
  description: { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value) },
  strong: { fontSize: font.title, lineHeight: lineHeight(font.title), fontWeight: 'bold' },
  alarming: { color: color.errorText, fontWeight: 'bold' },
  small: { color: color.textSecond, fontSize: font.body, lineHeight: lineHeight(font.body) },
  labelled: { flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  label: { flexShrink: 0 },
  // Lets a long word wrap instead of pushing the label aside.
  content: { flex: 1, minWidth: 0 },
  pictures: { marginLeft: AVATAR + 10, paddingHorizontal: space.row, paddingTop: 8 },
});
