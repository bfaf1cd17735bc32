/*
 * Shows workers' temperature measurements in a card list and in a ledger with columns, and holds
 * the form that adds a measurement. Both listings read through the same loader with different page
 * sizes and reload on one topic, which the form also carries. The form and the ledger's place
 * filter take their places from the same dictionary. A scan result in the form's parameters starts
 * a lookup whose answer is set into the form after its fields have been returned.
 */
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { stateTag } from '#/core/tokens';
import { type Coded, choiceLine } from '#/forms/choices/choiceLine';
import { RadioChoiceRow } from '#/forms/choices/OpenChoiceRow';
import type { Field } from '#/forms/engine';
import { textLine } from '#/forms/plainFields';
import { isWebClient } from '#/platform/client';
import { ownTopic } from '#/platform/events';
import { RecordCard, StateTag } from '#/records';
import {
  getAntiUserInfo,
  getTemperatureChecksAreaDict,
  type TemperatureCheck,
  temperatureCheck,
  temperatureChecks,
} from '#/services/siteRecords/healthRecords';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';
import { all, days, oneDay, oneOf, since, untilNextDay } from '../base/filters';
import { formPage } from '../base/formPage';
import { ListingPage, listing } from '../base/listing';
import { temperatureLine } from './fields';
import { byTemperature, readingColumns } from './readings';
import { workerField } from './WorkerRows';

const CHANGED = ownTopic('TemperatureListPage_update');

/**
 * Takes the page size first and gives back the loader that a listing calls. Page and size are
 * spread after the filter values, so they win over keys of the same name. The project is read from
 * storage on each request and not once when the module loads.
 */
const load = (size: number) => (page: number, query: Parameters<typeof untilNextDay>[0]) =>
  temperatureChecks(storage.loadProject(), { ...untilNextDay(query), page, size });

/**
 * The number counts back from today, which is 0 itself: 6 covers seven days and 29 covers thirty.
 * It is a function so that the label is translated and the range worked out when the filter is
 * built.
 */
const lastWeek = () => since(t('近7天'), 6);

const checks = listing<TemperatureCheck>({
  load: load(10),
  // The starting values are those of the seven-day option, so the list opens on the last week
  // although "all" comes first among the choices.
  filters: () => ({
    cells: [days(() => [all(), since(t('今天'), 0), lastWeek(), since(t('近30天'), 29)]), byTemperature()],
    start: lastWeek().values,
  }),
  // The defaults keep the word "undefined" out of the title and the tag. The colour of the tag
  // depends on `alert` and not on the figure. Without a symptom description the first line is a
  // falsy value, while the ID card and place lines keep their label with nothing after it.
  Card: ({ record: { userName = '', sex, temperature = '', alert, ...more } }) => (
    <RecordCard
      title={userName}
      isName
      icon="icon_ren_yuan"
      note={sex}
      state={<StateTag text={`${temperature} ℃`} colours={alert ? stateTag.act : stateTag.done} />}
      lines={[
        more.symptomDescription && `${t('症状：')}${more.symptomDescription}`,
        `${t('身份证：')}${more.idCardNum ?? ''}`,
        `${t('地点：')}${more.placeName ?? ''}`,
        `${t('录入时间：')}${formatDate(more.recordTime, 'MM/dd')}`,
      ]}
    />
  ),
  reloadOn: CHANGED,
  add: {
    // Labels are functions here, so `t` runs when the text is asked for and not while the module
    // loads.
    label: () => t('添加'),
    page: 'TemperatureAddPage',
    beside: { text: () => t('查看台账'), page: 'TemperatureLedgerPage' },
  },
});

interface Props {
  navigation: Navigator;
}

/** The latest temperature measurements on site. */
export const TemperatureListPage = ({ navigation }: Props) => (
  <ListingPage
    navigation={navigation}
    title={t('人员体温检测列表')}
    right={
      !isWebClient() && (
        <BarItems.RightBarItem
          imageSource={loadIcon('icon_nav_scan')}
          label={t('扫一扫')}
          onPress={() => storage.pushNext(navigation, 'ScanPage', { id: 1 })}
        />
      )
    }
    records={checks}
  />
);

/**
 * Offers "all" and then one choice for each area. An area { code: 'A1', name: 'Gate' } becomes {
 * text: 'Gate', values: { placeCode: 'A1' } }, so the name in `keys` and the name inside `values`
 * have to stay the same. With no areas, "all" is the only choice.
 */
const places = () =>
  oneOf({
    title: t('地点'),
    keys: ['placeCode'],
    load: getTemperatureChecksAreaDict,
    choices: (areas = []) => [
      all(),
      ...areas.map(({ code, name = '' }) => ({ text: name, values: { placeCode: code } })),
    ],
  });

const ledger = listing<TemperatureCheck>({
  load: load(20),
  // Unlike the card list, the ledger filters by a single day and by place, and gives no starting
  // values.
  filters: () => ({ cells: [oneDay(), places(), byTemperature()] }),
  // The callback maps a measurement to the row shape that `readingColumns` takes. The visitor
  // listing fills the same shape from other properties.
  columns: () =>
    readingColumns(({ userName, recordTime, placeName, temperature, alert }) => ({
      name: userName,
      day: formatDate(recordTime, 'yyyy/MM/dd'),
      place: placeName,
      temperature,
      alert,
    })),
  reloadOn: CHANGED,
});

export const TemperatureLedgerPage = ({ navigation }: Props) => (
  <ListingPage navigation={navigation} title={t('人员体温检测台账')} records={ledger} />
);

const symptomField = (): Field => ({
  dataKey: 'symptom',
  value: false,
  // The selected choice is looked up in the same array that is passed as the list, by strict
  // comparison with the field's value. A value that is neither true nor false selects nothing.
  render: (field, change) => {
    const choices = [
      { name: t('是'), value: true },
      { name: t('否'), value: false },
    ];
    return (
      <RadioChoiceRow
        title={t('是否有其他症状')}
        dataList={choices}
        dValue={choices.find(({ value }) => value === field.value)}
        selectCallback={({ value }) => change(value, true)}
      />
    );
  },
  // The symptom description looks for this `symptom` property among the earlier results, so the
  // two names must match.
  convert: (symptom) => ({ symptom }),
});

/** Records the temperature of a worker, who is found by name or by the code on their card. */
export const TemperatureAddPage = formPage<{ scanResult?: Record<string, string> }>({
  title: () => t('人员登记信息'),
  Aside: ({ navigation }) => (
    <BarItems.RightBarItem text={t('查看台账')} onPress={() => storage.pushNext(navigation, 'TemperatureLedgerPage')} />
  ),
  fields: (form, { scanResult }) => {
    // The lookup does not hold up the form: the fields are returned at once, and the worker is set
    // when the answer arrives. Without a user id in the scan result the worker is left to be
    // entered by hand.
    if (scanResult?.userId) {
      getAntiUserInfo(storage.loadProject(), { userId: scanResult.userId }).then(
        (found) => {
          // Covers both a missing answer and an empty list. In either case the worker field is
          // left as it was and the user gets a message.
          if (found?.[0]) form.setValue('worker', { ...found[0], isScanned: true });
          else Toast.info(t('不存在此人'));
        },
        (error) => {
          // This handler is the second argument of `then`, so it handles a failed request but not
          // an error thrown by the handler above.
          logError('the worker of a card', error);
          showFailure(reasonOf(error, t('查询失败')));
        },
      );
    }
    // The order matters: the symptom question must come before its description, whose `convert`
    // reads the results of the fields before it.
    return [
      workerField(),
      choiceLine({
        title: t('地点'),
        load: getTemperatureChecksAreaDict,
        names: ['placeCode', 'placeName'],
        // Users usually measure a whole queue at one gate.
        value: storage.getLastChoice<Coded>('temperaturePlace'),
        isRemembered: true,
        missing: t('请选择地点'),
      }),
      temperatureLine(),
      symptomField(),
      {
        ...textLine('symptomDescription', { title: t('症状描述：') }),
        // The line shows only while the symptom answer is true. If a text was typed and the answer
        // then goes back to no, `convert` gives an empty string and not the typed text.
        checkVisible: ({ symptom }) => !!symptom,
        // Without symptoms there is nothing to describe.
        convert: (text, earlier) => ({ symptomDescription: earlier.some((one) => one?.symptom) ? text : '' }),
      },
    ];
  },
  button: () => ({ text: t('确定') }),
  topic: CHANGED,
  send: async (values, { submitKey }) => {
    // The empty description is only a default, which an entered one replaces. The project name is
    // spread last, so a form value cannot override it.
    const check = { symptomDescription: '', ...values, projectName: storage.loadCurrentProjectName() };
    await temperatureCheck(storage.loadProject(), check, submitKey);
    Toast.success(t('保存成功'), 1.5);
    return true;
  },
  // Stored as `code` and `name` because the place field reads its starting value back in that
  // shape, under the same key.
  remember: ({ placeCode: code, placeName: name }) => storage.setLastChoice('temperaturePlace', { code, name }),
});
