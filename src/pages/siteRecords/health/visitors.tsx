/*
 * Registers people who visit the site and lists them together with the vehicles. The page passes
 * two listings to one `ListingPage`, each with its own title and state name, and the vehicle
 * listing comes from its own module. A new visitor is announced on this module's topic, which
 * reloads only the people.
 */
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { dayLine } from '#/forms/plainFields';
import { ownTopic } from '#/platform/events';
import { addVisitor, type Visitor, visitorList } from '#/services/siteRecords/healthRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { oneDay, untilNextDay } from '../base/filters';
import { formPage } from '../base/formPage';
import { ListingPage, listing } from '../base/listing';
import { idCardLine, line, temperatureLine } from './fields';
import { byTemperature, readingColumns } from './readings';
import { vehicles } from './vehicles';

const CHANGED = ownTopic('VisitorListView_update');

const visitors = listing<Visitor>({
  // Turns the chosen day into the query through `untilNextDay`, then adds the paging values so
  // that they win over equal keys.
  load: (page, query) => visitorList(storage.loadProject(), { ...untilNextDay(query), page, size: 20 }),
  filters: () => ({ cells: [oneDay(), byTemperature()] }),
  // Fills the row shape shared with the temperature ledger: the day is that of the visit, and the
  // place is where the visitor came from.
  columns: () =>
    readingColumns(({ visitorName, visitDate, departurePlace, temperature, alert }) => ({
      name: visitorName,
      day: formatDate(visitDate, 'yyyy/MM/dd'),
      place: departurePlace,
      temperature,
      alert,
    })),
  reloadOn: CHANGED,
  add: { label: () => t('添加'), page: 'VisitorAddPage' },
});

/** The people and vehicles that came through the gate. */
export const VisitorListPage = ({ navigation }: { navigation: Navigator }) => (
  <ListingPage
    navigation={navigation}
    title={t('外来登记')}
    records={[
      { title: t('人员'), state: 'person', records: visitors },
      { title: t('车辆'), state: 'vehicle', records: vehicles },
    ]}
  />
);

/**
 * The visit date is preset when the fields are built, not when the module loads, so an app left
 * running still offers the current day.
 */
export const VisitorAddPage = formPage({
  title: () => t('外来人员登记'),
  fields: () => [
    line('visitorName', t('姓名'), t('请填写姓名')),
    idCardLine(),
    line('phone', t('联系方式'), t('请填写联系方式'), { keyboardType: 'phone-pad', maxLength: 15 }),
    line('departurePlace', t('出发地点'), t('请填写出发地点')),
    temperatureLine(),
    dayLine('visitDate', { title: t('来访时间'), value: Date.now(), sentAs: 'yyyy-MM-dd' }),
  ],
  button: () => ({ text: t('确定') }),
  topic: CHANGED,
  send: async (values, { submitKey }) => {
    // The success message waits for the server's answer, and a failure skips it.
    await addVisitor(storage.loadProject(), values, submitKey);
    Toast.success(t('保存成功'), 1.5);
    return true;
  },
});
