import { type ComponentProps, useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { pageAddress, replaceAddress } from '#/platform/window/page';
import { LoginPage } from '../pages/login/LoginPage';

/** By the last word of the address, what makes an edition differ from the standard one. */
const editions: Record<string, Partial<typeof EditionConfig>> = {
  webLogin: { isCustomLoginPage: () => true },
  codeLogin: { isHardwareClient: () => true },
  webHome: { homeData: () => ({ moduleCode: 'Demo_Handbook_For_Mobile' }) },
};

/** The login page of another edition, which the client stays until it is loaded anew. */
export default function EditionTrialPage(props: ComponentProps<typeof LoginPage>) {
  useState(() => {
    Object.assign(EditionConfig, editions[pageAddress()?.query.split('=').at(-1) ?? '']);
    // What follows the login begins without this page.
    replaceAddress('/');
  });
  return <LoginPage {...props} />;
}
