import type { ReactNode } from 'react';
import { type Navigator, storage } from '#/core/session';
import type { BillTypeCode } from '#/services/bills';
import { BarItems } from '#/widgets/BarItems';
import { Page } from '#/widgets/Page';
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
  <Page
    navigation={navigation}
    title={title}
    left={
      <>
        <BarItems navigation={{ goBack: () => storage.goBack(navigation) }} />
        <CreateButton {...{ feature, navigation, type, begin }} />
      </>
    }
    right={<SearchButton {...{ feature, navigation }} />}
  >
    {children}
  </Page>
);
