/*
 * Lets the user choose the period of a report, either a week from a list or a free range between
 * two dates. The weeks are calculated on the device, batch by batch, through the same useRecords
 * hook that other lists use for server data. Both ways end in take, which hands the period to the
 * callback from the route and closes the page. The two dates are held in one state and limit each
 * other.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ItemRow } from '#/choosers/checkpoints/rows';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { QRNDatePicker } from '#/widgets/dates/QRNDatePicker';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { freePeriod, type Period, weekOf } from './weeks';

/** Two years of weeks are offered, loaded in batches of a quarter. */
const BATCH = 12;
/**
 * The number of the page that ends the list. Its offsets run from 8 * 12 + 0 = 96 to 8 * 12 + 11 =
 * 107.
 */
const LAST_BATCH = 8;

/**
 * The first day identifies a week, as no two weeks in the list share it.
 */
const keyOf = ({ startTime }: Period) => startTime;
/** The year is shown as the group's title, since the texts of the weeks don't contain it. */
const yearOf = ({ startTime }: Period) => t('{{year}}年', { year: startTime.slice(0, 4) });

interface Props {
  navigation: Navigator;
  /**
   * para is the period in use now. It marks the matching row and may be left out.
   */
  route: { key: string; params: { para?: Period; callback: (period: Period) => void } };
}

/** Selects a week with one tap, or any range of days. */
export default function SelectWeekPage({ navigation, route }: Props) {
  const { para: present, callback } = route.params;
  // Both dates start as null, and the confirm button stays disabled until both are set. Each
  // picker replaces its own end and keeps the other one.
  const [[first, last], setEnds] = useState<[Date | null, Date | null]>([null, null]);
  const list = useRecords({
    // No request is made. Page 2, for example, asks weekOf for the offsets 24 to 35 from today,
    // and last stops the loading at LAST_BATCH.
    load: (page) => ({
      content: Array.from({ length: BATCH }, (_, index) => weekOf(new Date(), page * BATCH + index)),
      last: page === LAST_BATCH,
    }),
    query: null,
    keyOf,
  });
  // The callback runs before the page closes, so the page below already has its new period when it
  // shows again.
  const take = (period: Period) => {
    callback(period);
    storage.goBack(navigation, route.key);
  };
  const end = { showDefaultDate: false, placeHolder: t('请选择') };
  // The end limits the first picker and the start limits the second, so the range can't be chosen
  // backwards; a null leaves that side without a chosen limit. A row is marked only if the present
  // period is a whole week, since a free range may begin on the same day as a week.
  return (
    <Page navigation={navigation} title={t('选择时间')}>
      <RecordList
        list={list}
        titleOf={yearOf}
        header={
          <>
            <View style={styles.free}>
              <QRNDatePicker
                {...end}
                title={t('开始日期')}
                date={first}
                configDateScope={{ maxDate: last }}
                onDateChange={(date) => setEnds([date, last])}
              />
              <QRNDatePicker
                {...end}
                title={t('结束日期')}
                date={last}
                configDateScope={{ minDate: first }}
                onDateChange={(date) => setEnds([first, date])}
              />
              <ActionButton
                text={t('确定')}
                style={styles.button}
                isDisabled={() => !first || !last}
                onPress={() => first && last && take(freePeriod(first, last))}
              />
            </View>
            <AppText style={styles.title}>{t('选择时间:')}</AppText>
          </>
        }
        renderRow={({ item: week }) => (
          <ItemRow
            name={week.showText}
            selected={present?.isWeek && present.startTime === week.startTime}
            onPress={() => take(week)}
          />
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  free: { backgroundColor: color.row },
  button: { margin: space.card },
  title: { paddingHorizontal: space.settings, paddingVertical: 10, color: color.textSecond, fontSize: font.body },
});
