import type { ComponentProps } from 'react';
import { useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { pageAddress, replaceAddress } from '#/platform/page';
import { LoginPage } from '../pages/login/LoginPage';

/** By the last word of the address, what makes the login page of an edition differ from the standard one. */
const editions: Record<string, Partial<typeof EditionConfig>> = {
  web: { isCustomLoginPage: () => true },
  code: { isHardwareClient: () => true },
};

/** The login of editions that have a form of their own. What follows it begins without this page. */
export default function LoginFormTrialPage(props: ComponentProps<typeof LoginPage>) {
  useState(() => {
    Object.assign(EditionConfig, editions[pageAddress()?.query.split('=').at(-1) ?? '']);
    replaceAddress('/');
  });
  return <LoginPage {...props} />;
}
