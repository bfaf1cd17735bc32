import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { DetailFrame, Folded } from '#/pages/common/records';
import { AppText } from '#/widgets/AppText';
import { MeasurementDetailView } from '../detail/MeasurementDetailView';
import { ItemCards } from '../record/ItemCards';
import { useStandards } from '../record/MeasurementRecordListPage';
import { openWithResult } from '../result/openResult';
import { useReview } from './useReview';

interface Props {
  navigation: Navigator;
  route: { params: { item: { value: { id: Id } } } };
}

/** The items that had failed, to be measured again. */
export default function MeasurementReviewCreatePage({ navigation, route }: Props) {
  const { id } = route.params.item.value;
  const { bill, review, records, error, retry } = useReview(id);
  useStandards(records);
  const next = () => void openWithResult('MeasurementReviewResultPage', id, records);
  return (
    <DetailFrame
      title={t('新建复查单')}
      onBack={() => storage.goBack(navigation)}
      error={error}
      onRetry={retry}
      // Something has to be measured before there is a review to go on with.
      actions={review?.id ? [{ text: t('下一步'), tone: 'main', onPress: next }] : []}
    >
      {bill && records && (
        <>
          <AppText style={styles.title}>{t('实测细项')}</AppText>
          <ItemCards billId={id} records={records} isReview />
          <Folded>
            <MeasurementDetailView bill={bill} readonly />
          </Folded>
        </>
      )}
    </DetailFrame>
  );
}

const styles = StyleSheet.create({
  title: { marginHorizontal: space.card, marginBottom: 8, color: color.textSecond, fontSize: font.body },
});
