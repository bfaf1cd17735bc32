import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import type { BillTypeCode } from '#/services/bills';
import { BarItems } from '#/widgets/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import type { BillFeature } from '..';
import { CreateButton, SearchButton } from './headerButtons';

interface Props {
  feature: BillFeature;
  navigation: Navigator;
  title?: string;
  /** Of a bill that is raised from here, and what it begins with. */
  type: BillTypeCode;
  begin?: object;
  children: ReactNode;
}

/** The frame of a page that shows some of a feature's bills. */
export const BillsPage = ({ feature, navigation, title, type, begin, children }: Props) => (
  <View style={styles.page}>
    <PageHeader
      title={title}
      left={
        <>
          <BarItems navigation={{ goBack: () => storage.goBack(navigation) }} />
          <CreateButton {...{ feature, navigation, type, begin }} />
        </>
      }
      right={<SearchButton {...{ feature, navigation }} />}
    />
    {children}
  </View>
);

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
