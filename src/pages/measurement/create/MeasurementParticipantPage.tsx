/*
 * Lets the user tick the parties of a measurement as tiles and saves the result to the bill.
 * Loading marks the user's own parties, which stay ticked and can't be pressed, while the other
 * ticks are kept as codes in local state. Nothing is sent until the user confirms. The page then
 * builds the full new list of parties and closes only if change reports success.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius } from '#/core/tokens';
import { DetailFrame } from '#/records';
import {
  getMeasurementDictCurrentDeptType,
  getMeasurementDictDeptTypes,
  type MeasurementInfo,
  type Participant,
} from '#/services/measurement';
import { requireData } from '#/transport/request';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { useRecords } from '#/widgets/lists/useRecords';
import { change } from '../bill/billActions';
import { saveChange } from '../bill/useMeasurement';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { inspectionInfo: MeasurementInfo } };
}

const prefix = 'Tellan_Measurement_Dept_Type_';

/**
 * Stands in only when the reply has no data. An empty list from the project is kept as it is.
 */
const usual: Participant[] = [
  { code: `${prefix}Construct`, name: '施工方' },
  { code: `${prefix}Tellan`, name: '建设方' },
  { code: `${prefix}Supervision`, name: '监理方' },
];

/**
 * A code that is missing here falls back to the 'jl' icon, so that each party has a picture.
 */
const icons: Record<string, string> = { [`${prefix}Construct`]: 'sg', [`${prefix}Tellan`]: 'yz' };

/**
 * Both requests run at once, and if either rejects, the whole load does.
 */
const load = async () => {
  const project = storage.loadProject();
  const [all, own] = await Promise.all([
    getMeasurementDictDeptTypes(project),
    getMeasurementDictCurrentDeptType(project),
  ]);
  const ownCodes = (requireData(own) ?? []).map(({ code }) => code);
  return (all?.data ?? usual).map((one) => ({ ...one, isOwn: ownCodes.includes(one.code) }));
};

/** The parties that take part in a measurement. The user's own party is always one of them. */
export default function MeasurementParticipantPage({ navigation, route }: Props) {
  const { id, deptTypes = [] } = route.params.inspectionInfo;
  const { records, loading, error, retry } = useRecords({ load, query: null, keyOf: ({ code }) => code });
  // The initial ticks come from the bill, and a bill without parties starts with none.
  const [chosen, setChosen] = useState<readonly string[]>(deptTypes.map(({ code }) => code));
  // The user's own party counts as chosen whatever the state holds, so it is saved even if the
  // bill didn't list it before.
  const isChosen = ({ code, isOwn }: (typeof records)[number]) => isOwn || chosen.includes(code);

  const save = async () => {
    // Keep parties that the project no longer lists, since the user couldn't have deselected them here.
    const unlisted = deptTypes.filter(({ code }) => !records.some((one) => one.code === code));
    // With A and X on the bill, A and B listed and B the user's own, this gives X, A, B. Only code
    // and name are sent, without the isOwn mark.
    const taking = [...unlisted, ...records.filter(isChosen)].map(({ code, name }) => ({ code, name }));
    const send = () => saveChange(id, { baseInfo: { deptTypes: taking } });
    // Only a truthy result closes the page. Otherwise it stays open with the ticks intact, so the
    // user can try again.
    if (await change(send, t('保存数据失败'))) storage.goBack(navigation, route.key);
  };
  return (
    <DetailFrame
      title={t('实测参与方')}
      onBack={() => storage.goBack(navigation)}
      error={error}
      onRetry={retry}
      actions={[{ text: t('确定'), tone: 'main', onPress: () => void save() }]}
    >
      {loading === undefined && (
        <View role="group" aria-label={t('实测参与方')} style={styles.tiles}>
          {records.map((one) => {
            const tint = isChosen(one) ? AppTheme.btnPrimaryColor : color.lineDay;
            return (
              <Pressable
                key={one.code}
                role="checkbox"
                aria-checked={isChosen(one)}
                disabled={one.isOwn}
                style={[styles.tile, { borderColor: tint }]}
                onPress={() =>
                  setChosen(isChosen(one) ? chosen.filter((code) => code !== one.code) : [...chosen, one.code])
                }
              >
                <Image
                  source={loadIcon(`icon_participant_${icons[one.code] ?? 'jl'}`)}
                  style={styles.icon}
                  resizeMode="contain"
                />
                <AppText style={styles.name}>{one.name}</AppText>
                {isChosen(one) && (
                  <Image source={loadIcon('icon_choose_list_selected')} style={styles.tick} tintColor={tint} />
                )}
              </Pressable>
            );
          })}
        </View>
      )}
    </DetailFrame>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', justifyContent: 'space-evenly', gap: 12, padding: 20 },
  tile: {
    flex: 1,
    maxWidth: 160,
    alignItems: 'center',
    gap: 8,
    padding: 16,
    borderWidth: 2,
    borderRadius: radius.card,
  },
  icon: { width: 48, height: 48 },
  name: { color: color.text, fontSize: font.value },
  tick: { position: 'absolute', right: 8, bottom: 8, width: 18, height: 18 },
});
