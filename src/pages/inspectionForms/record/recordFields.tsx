import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import type { Field } from '#/pages/common/forms/engine';
import { PersonField } from '#/pages/common/forms/persons/PersonField';
import { viewField } from '#/pages/common/forms/viewField';
import { ImageChooserView } from '#/pages/common/media/ImageChooserView';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import type { Person, UserListItem } from '#/pages/common/people/records';
import type { CheckItem, CheckUser, CurrentProcedure } from '#/services/inspectionForms';
import { WaterMarkManager } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';
import { QRNDatePicker } from '#/widgets/dates/QRNDatePicker';
import { InspectionFormCheckItemView } from './InspectionFormCheckItemView';

/** Whoever fills in the form has made the check, unless he says otherwise. */
const currentUser = (): CheckUser => {
  const { name = '', phone } = storage.loadUserInfo()?.accountInfo ?? {};
  return { userId: storage.loadTenant(), userName: name, phone };
};

const choosePeople = (chosen: readonly Person[], answer: (people: Person[]) => void) => {
  const item: UserListItem = { selectedUsers: chosen, single: false, section: false, onUserSelected: answer };
  storage.pushNext(null, 'UserListPage', { item });
};

const checkItems = (offered: CheckItem[]): Field => ({
  dataKey: 'items',
  value: offered,
  render: (field, change) => {
    const items = field.value as CheckItem[];
    return (
      <View role="group" aria-label={t('检查内容')} style={styles.items}>
        <AppText style={styles.title}>{t('检查内容')}</AppText>
        {items.map((item) => (
          <InspectionFormCheckItemView
            key={item.itemId}
            item={item}
            selected={!!item.isChecked}
            onSelectChange={(isChecked) =>
              change(items.map((one) => (one.itemId === item.itemId ? { ...one, isChecked } : one)))
            }
          />
        ))}
      </View>
    );
  },
  convert: (items) => ({ items }),
});

/** What is noted about one check of the procedure that is due. */
export const recordFields = ({ procedureItems = [], description = '' }: CurrentProcedure): Field[] => [
  checkItems(procedureItems.filter((item) => !item.isChecked)),
  viewField('TextareaView', {
    dataKey: 'description',
    value: description,
    props: { title: t('检查记录'), placeholder: t('检查记录(必填项)...'), maxLength: 255 },
    convert: (text) => ({ description: text }),
  }),
  {
    dataKey: 'photos',
    render: (field, change) => (
      <View style={styles.photos}>
        <ImageChooserView
          role="group"
          aria-label={t('现场照片')}
          files={field.value as readonly MediaFile[] | undefined}
          watermarkSetting={WaterMarkManager.getQualityFormWatermarkSetting()}
          needUpload
          needLoading={false}
          onChange={(files) => change(files)}
        />
      </View>
    ),
    convert: (photos) => ({ photos }),
  },
  viewField('VideosSelectView', { dataKey: 'videos', convert: (videos) => ({ videos }) }),
  {
    dataKey: 'checkUsers',
    value: [currentUser()],
    render: (field, change) => (
      <PersonField
        title={t('检查人')}
        requiredText={t('必填项')}
        value={field.value as readonly Person[]}
        topSeparator="full"
        open={choosePeople}
        selectCallback={(people) => change(people)}
      />
    ),
    convert: (people) => ({
      checkUsers: (people as Person[]).map(({ userId, userName, name, phone }) => ({
        userId,
        userName: userName ?? name,
        phone,
      })),
    }),
  },
  {
    dataKey: 'checkDate',
    value: Date.now(),
    render: (field, change) => (
      <QRNDatePicker
        title={t('检查日期')}
        date={field.value as number | undefined}
        showDefaultDate={false}
        placeHolder={t('必填项')}
        onDateChange={(date) => change(date?.getTime())}
      />
    ),
    convert: (checkDate) => ({ checkDate }),
  },
];

const styles = StyleSheet.create({
  items: { paddingHorizontal: space.row, paddingVertical: 8, backgroundColor: color.row },
  title: { paddingVertical: 8, color: color.textSecond, fontSize: font.value },
  photos: { marginTop: 10, paddingHorizontal: space.row, paddingVertical: 12, backgroundColor: color.row },
});
