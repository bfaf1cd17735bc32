import type { ReactNode } from 'react';
import type { Navigator } from '#/core/session';
import { AboveBar, CreateBar } from '#/records';
import type { BillTypeCode } from '#/services/bills';
import { Page } from '#/widgets/Page';
import { type BillFeature, createBill } from '..';
import { SearchButton } from './headerButtons';

interface Props {
  feature: BillFeature;
  navigation: Navigator;
  title?: string;
  /** The type and the initial values of a new bill. */
  type: BillTypeCode;
  begin?: object;
  children: ReactNode;
}

/** The frame of a page with some of a feature's bills. */
export const BillsPage = ({ feature, navigation, title, type, begin, children }: Props) => (
  <Page navigation={navigation} title={title} right={<SearchButton {...{ feature, navigation }} />}>
    <AboveBar
      bar={feature.rights.create(type) && <CreateBar onPress={() => createBill(feature, navigation, type, begin)} />}
    >
      {children}
    </AboveBar>
  </Page>
);
