/*
 * Lists the vehicles that entered the site and registers new ones. The listing is exported without
 * a page of its own, and the visitor page shows it beside the people. The form carries the topic
 * on which the listing reloads.
 */
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { dayLine, needed } from '#/forms/plainFields';
import { ownTopic } from '#/platform/events';
import { addVehicle, type Vehicle, vehicleList } from '#/services/siteRecords/healthRecords';
import { Toast } from '#/widgets/overlay/Toast';
import { oneDay, untilNextDay } from '../base/filters';
import { formPage } from '../base/formPage';
import { listing } from '../base/listing';
import { line } from './fields';

const CHANGED = ownTopic('VehicleListView_update');

export const vehicles = listing<Vehicle>({
  // The filter values are spread first, so `page` and `size` cannot be overridden by them.
  load: (page, query) => vehicleList(storage.loadProject(), { ...untilNextDay(query), page, size: 20 }),
  filters: () => ({ cells: [oneDay()] }),
  columns: () => [
    { title: t('车牌号'), text: ({ plateNumber }) => plateNumber },
    { title: t('司机姓名'), text: ({ driverName }) => driverName },
    { title: t('联系方式'), text: ({ phone }) => phone },
    { title: t('进场时间'), text: ({ visitDate }) => formatDate(visitDate, 'yyyy/MM/dd') },
  ],
  reloadOn: CHANGED,
  add: { label: () => t('添加'), page: 'VehicleAddPage' },
});

/**
 * The entry date starts at the moment the fields are built and is sent as a day without a time.
 * Phone numbers are cut off at 15 characters.
 */
export const VehicleAddPage = formPage({
  title: () => t('外来车辆登记'),
  fields: () => [
    line('plateNumber', t('车牌号'), t('请填写车牌号'), { asTyped: true }),
    line('driverName', t('司机姓名'), t('请填写司机姓名')),
    line('phone', t('联系方式'), t('请填写联系方式'), { keyboardType: 'phone-pad', maxLength: 15 }),
    needed(
      dayLine('visitDate', { title: t('进场时间'), value: Date.now(), sentAs: 'yyyy-MM-dd' }),
      t('请填写进场时间'),
    ),
  ],
  button: () => ({ text: t('确定') }),
  topic: CHANGED,
  send: async (values, { submitKey }) => {
    // A rejected request leaves `send` here, so neither the success message nor the `true` result
    // is reached.
    await addVehicle(storage.loadProject(), values, submitKey);
    Toast.success(t('保存成功'), 1.5);
    return true;
  },
});
