import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BuildingUnitPopupView } from '#/choosers/checkpoints';
import { formatUnixtimestampSimple } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { space } from '#/core/tokens';
import { DetailFrame, InfoHeading, InfoRows, StateTag } from '#/records';
import { getSafetyHazrdDetail } from '#/services/safety';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { groupsOf, type Marked } from './groups';
import { HazardGroupView } from './HazardGroupView';
import { stateOf } from './state';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { id: Id; name?: string; committed?: boolean } };
}

const choices: { key: Marked; name: string }[] = [
  { key: 'selected', name: '已选项' },
  { key: 'unselected', name: '未选项' },
  { key: 'all', name: '全部' },
];

/** A register of hazards, with the responsible people. It can be filtered by what the project has marked. */
export default function HazardDetailPage({ navigation, route }: Props) {
  const { id, ...listed } = route.params;
  const {
    record: register,
    error,
    retry,
  } = useRecord({
    load: () => getSafetyHazrdDetail({ projectId: storage.loadProject(), id }),
    query: null,
  });
  const [marked, setMarked] = useState<Marked>('selected');
  const groups = groupsOf(register?.data ?? [], marked);
  // The register's data take precedence: links contain only the id, and the data from the list may be outdated.
  const { name = listed.name ?? '', committed = listed.committed } = register ?? {};
  const state = register || committed !== undefined ? stateOf(committed) : undefined;
  return (
    <DetailFrame
      title={name}
      headerColor={state?.colours.text}
      right={
        state && (
          <View style={styles.state}>
            <StateTag {...state} />
          </View>
        )
      }
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
    >
      {register && (
        <>
          <InfoHeading text={t('基本信息')} />
          <InfoRows
            rows={[
              { leftTitle: t('填报人:'), content: register.creatorName },
              { leftTitle: t('提交时间:'), content: formatUnixtimestampSimple(register.createTime) },
            ]}
          />
          <View style={styles.head}>
            <InfoHeading text={t('危险源明细')} />
            <BuildingUnitPopupView
              menuList={choices.map((choice) => ({ ...choice, text: t(choice.name) }))}
              headerStyles={styles.choice}
              onSelected={({ key }) => setMarked(key)}
            />
          </View>
          {groups.length ? (
            groups.map(({ group, sources }) => <HazardGroupView key={group.id} {...{ group, sources }} />)
          ) : (
            <NoDataView text={t('暂无数据')} />
          )}
        </>
      )}
    </DetailFrame>
  );
}

const styles = StyleSheet.create({
  state: { marginRight: space.card },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 10 },
  choice: { paddingHorizontal: space.row },
});
