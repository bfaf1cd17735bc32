import { type ComponentProps, useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { pageAddress, replaceAddress } from '#/platform/window/page';
import { LoginPage } from '../pages/login/LoginPage';

/** Settings that differ from the standard edition, by the last word of the page's address. */
const editions: Record<string, Partial<typeof EditionConfig>> = {
  webLogin: { isCustomLoginPage: () => true },
  codeLogin: { isHardwareClient: () => true },
  webHome: { homeData: () => ({ moduleCode: 'Demo_Handbook_For_Mobile' }) },
};

/** The login page of another edition. The client keeps that edition until it is reloaded. */
export default function EditionTrialPage(props: ComponentProps<typeof LoginPage>) {
  useState(() => {
    Object.assign(EditionConfig, editions[pageAddress()?.query.split('=').at(-1) ?? '']);
    // Remove this page from the address, so that the client starts normally after the login.
    replaceAddress('/');
  });
  return <LoginPage {...props} />;
}
