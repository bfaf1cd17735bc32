/*
 * Draws the parts of a node's card: a header with its star and state, and a body with its photo,
 * dates and responsible person. The caller supplies the words for the states, so the same header
 * can serve lists that name them differently. The date format is exported as well, so that other
 * pages write days in the same way.
 */
import { Image, StyleSheet, View } from 'react-native';
import { tagOf } from '#/core/constants';
import { formatDate, type Time } from '#/core/date';
import { t } from '#/core/i18n';
import { color, font, lineHeight, size, stateTag } from '#/core/tokens';
import { CardHeader, StateTag } from '#/records';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';

export const dayOf = (time: Time) => formatDate(time, 'yyyy-MM-dd');

/** Names of the states. States without a name are not shown. */
export type StateWords = Record<string, string | undefined>;

/**
 * Levels other than -1 and 1 have no icon.
 */
const stars: Record<number, string> = { [-1]: 'icon_star_yellow', 1: 'icon_star_green' };

interface Node {
  name?: string;
  state?: string;
  star?: boolean;
  starLevel?: number;
  plannedEndDate?: Time;
  actualEndDate?: Time;
  responsibleUserName?: string;
}

export function NodeHeader({ node, words }: { node: Node; words: StateWords }) {
  // A node without a state is looked up under an empty key, which normally has no word, so the tag
  // is left out. The untranslated word also selects the tag's colours, with those of a draft as
  // the fallback.
  const word = words[node.state ?? ''];
  // Both fields must agree: star has to be true and starLevel -1 or 1. A starred node without a
  // level counts as level 0 and shows no star.
  const star = node.star ? stars[node.starLevel ?? 0] : undefined;
  return (
    <CardHeader
      title={node.name ?? ''}
      isName
      icon="icon_plan_node_leading"
      state={
        <View style={styles.marks}>
          {star && <Image source={loadIcon(star)} style={styles.star} aria-label={t('星标')} />}
          {word && <StateTag text={t(word)} colours={tagOf(word) ?? stateTag.draft} />}
        </View>
      }
    />
  );
}

/** The due date and the finish date of a node, beside its photo. */
export const NodeDates = ({ node, objectId }: { node: Node; objectId?: string }) => (
  <View style={styles.body}>
    {!!objectId && <ThumbnailImage objectId={objectId} resizeMode="cover" style={styles.picture} />}
    <View style={styles.lines}>
      <AppText style={styles.line}>{`${t('计划完成日期：')}${dayOf(node.plannedEndDate)}`}</AppText>
      {!!node.actualEndDate && (
        <AppText style={styles.line}>{`${t('实际完成日期：')}${dayOf(node.actualEndDate)}`}</AppText>
      )}
      {!!node.responsibleUserName && (
        <AppText style={styles.line}>{`${t('责任人：')}${node.responsibleUserName}`}</AppText>
      )}
    </View>
  </View>
);

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  star: { width: size.iconSmall, height: size.iconSmall },
  body: { flexDirection: 'row', gap: 12 },
  picture: { width: 68, height: 68, borderRadius: 4 },
  lines: { flex: 1, gap: 4 },
  line: { color: color.textSecond, fontSize: font.body, lineHeight: lineHeight(font.body) },
});
