import { formatUnixtimestamp, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { RecordCard } from '#/records';
import type { GraphicProgressRecord } from '#/services/progress';

interface Props {
  item: { value: GraphicProgressRecord };
  navigation?: MaybeNavigator;
}

/** How far a floor was, in a list. */
export default function GraphicProgressCellView({ item: { value }, navigation }: Props) {
  const { buildingName = '', floorName = '', inspectionTypeName, description, creatorName, updateTime } = value;
  const state = toQcStateShow(value.state);
  return (
    <RecordCard
      title={`${buildingName}-${floorName}`}
      isName
      icon="icon_plan_node_leading"
      note={inspectionTypeName}
      state={t(state)}
      stateMeaning={state}
      lines={[description, `${creatorName ?? ''} ${formatUnixtimestamp(updateTime ?? value.createTime)}`]}
      onPress={() => storage.pushNext(navigation, 'GraphicProgressDetailPage', { params: value })}
    />
  );
}
