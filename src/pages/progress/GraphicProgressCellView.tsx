/*
 * Shows one progress report as a card with its place, type of inspection, state, description,
 * author and time, and with its first picture if it has files. Pressing the card opens the detail
 * page and hands over the whole report as `params`.
 */
import { StyleSheet } from 'react-native';
import { formatUnixtimestamp, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { RecordCard } from '#/records';
import type { GraphicProgressRecord } from '#/services/progress';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';

interface Props {
  /**
   * The report sits under `value`, so a list of plain reports has to wrap each one.
   */
  item: { value: GraphicProgressRecord };
  navigation?: MaybeNavigator;
}

/** A progress report in a list. */
export default function GraphicProgressCellView({ item: { value }, navigation }: Props) {
  const { buildingName, floorName, inspectionTypeName, description, creatorName, updateTime, files } = value;
  // The untranslated state also goes to the card as its meaning, which therefore stays the same in
  // every language.
  const state = toQcStateShow(value.state);
  return (
    <RecordCard
      title={[buildingName, floorName].filter(Boolean).join('_')}
      isName
      icon="icon_plan_node_leading"
      note={inspectionTypeName}
      state={t(state)}
      stateMeaning={state}
      lines={[description, `${creatorName ?? ''} ${formatUnixtimestamp(updateTime ?? value.createTime)}`]}
      onPress={() => storage.pushNext(navigation, 'GraphicProgressDetailPage', { params: value })}
    >
      {files?.[0] && <ThumbnailImage objectId={files[0].objectId} resizeMode="cover" style={styles.picture} />}
    </RecordCard>
  );
}

const styles = StyleSheet.create({ picture: { width: 68, height: 68, borderRadius: 4 } });
