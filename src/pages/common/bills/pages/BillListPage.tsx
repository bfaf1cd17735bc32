import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ModelUpdateNoticeBar } from '../../commonViews/ModelUpdateNoticeBar';
import type { BillQuery } from '..';
import { BillListView } from '../list';
import { BillsPage } from './BillsPage';

interface Props extends Omit<ComponentProps<typeof BillsPage>, 'children'> {
  query: BillQuery;
  /** The thing that all bills of the list are about. */
  subject?: string;
}

/** One list of bills: about one thing that is checked, or behind a number of a chart. */
export const BillListPage = ({ query, subject, ...page }: Props) => (
  <BillsPage {...page}>
    <ModelUpdateNoticeBar />
    {!!subject && (
      <View style={styles.subject}>
        <AppText role="heading" aria-label={`${t('检查项')} ${subject}`} style={styles.text}>
          {subject}
        </AppText>
      </View>
    )}
    <BillListView feature={page.feature} {...query} />
  </BillsPage>
);

const styles = StyleSheet.create({
  subject: {
    minHeight: size.target,
    justifyContent: 'center',
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
  },
  text: { color: color.text, fontSize: font.title, fontWeight: 'bold' },
});
