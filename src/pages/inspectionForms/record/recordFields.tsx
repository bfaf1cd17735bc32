import { createContext, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Person, UserListItem } from '#/choosers/people/chooserParams';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import type { Field } from '#/forms/engine';
import { PersonField } from '#/forms/persons/PersonField';
import { viewField } from '#/forms/viewField';
import type { CheckUser, CurrentProcedure } from '#/services/inspectionForms';
import { WaterMarkManager } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';
import { QRNDatePicker } from '#/widgets/dates/QRNDatePicker';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { uncheckedItems } from './checkRecord';
import { InspectionFormCheckItemView } from './InspectionFormCheckItemView';

/** By default, the current user is the one who has made the check. */
const currentUser = (): CheckUser => {
  const { name = '', phone } = storage.loadUserInfo()?.accountInfo ?? {};
  return { userId: storage.getMemberId(), userName: name, phone };
};

const choosePeople = (chosen: readonly Person[], answer: (people: Person[]) => void) => {
  const item: UserListItem = { selectedUsers: chosen, single: false, section: false, onUserSelected: answer };
  storage.pushNext(null, 'UserListPage', { item });
};

/** The current procedure. Another user may finish it while the form is open. */
export const DueProcedure = createContext<CurrentProcedure | undefined>(undefined);

function OfferedItems({ ticked, onChange }: { ticked: readonly Id[]; onChange: (ticked: Id[]) => void }) {
  const procedure = useContext(DueProcedure);
  return (
    <View role="group" aria-label={t('检查内容')} style={styles.items}>
      <RequiredStarView showStar style={styles.head} top={8}>
        <AppText style={styles.title}>{t('检查内容')}</AppText>
      </RequiredStarView>
      {(procedure ? uncheckedItems(procedure) : []).map((item) => (
        <InspectionFormCheckItemView
          key={item.itemId}
          item={item}
          selected={ticked.includes(item.itemId)}
          onSelectChange={(isTicked) => {
            const others = ticked.filter((id) => id !== item.itemId);
            onChange(isTicked ? [...others, item.itemId] : others);
          }}
        />
      ))}
    </View>
  );
}

const checkItems: Field = {
  dataKey: 'ticked',
  value: [],
  render: (field, change) => <OfferedItems ticked={field.value as Id[]} onChange={(ticked) => change(ticked)} />,
  convert: (ticked) => ({ ticked }),
};

/** The fields for a check of the current procedure. */
export const recordFields = ({ description = '' }: CurrentProcedure): Field[] => [
  { ...checkItems },
  viewField('TextareaView', {
    dataKey: 'description',
    value: description,
    props: { title: t('检查记录'), placeholder: t('检查记录(必填项)...'), maxLength: 255, showStar: true },
    convert: (text) => ({ description: text }),
  }),
  viewField('ImagesSelectView', {
    dataKey: 'photos',
    props: {
      title: t('现场照片'),
      maxSelectedCount: 9,
      watermarkSetting: WaterMarkManager.getQualityFormWatermarkSetting(),
    },
    convert: (photos) => ({ photos }),
  }),
  viewField('VideosSelectView', { dataKey: 'videos', convert: (videos) => ({ videos }) }),
  {
    dataKey: 'checkUsers',
    value: [currentUser()],
    render: (field, change) => (
      <PersonField
        title={t('检查人')}
        showStar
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
      <RequiredStarView showStar>
        <QRNDatePicker
          title={t('检查日期')}
          date={field.value as number | undefined}
          showDefaultDate={false}
          placeHolder={t('必填项')}
          // Not in the future, because the next procedure can't be checked before this day.
          configDateScope={{ maxDate: new Date() }}
          onDateChange={(date) => change(date?.getTime())}
        />
      </RequiredStarView>
    ),
    convert: (checkDate) => ({ checkDate }),
  },
];

const styles = StyleSheet.create({
  items: { paddingHorizontal: space.row, paddingVertical: 8, backgroundColor: color.row },
  // Places the star at the edge of the page.
  head: { marginHorizontal: -space.row },
  title: { paddingHorizontal: space.row, paddingVertical: 8, color: color.textSecond, fontSize: font.value },
});
