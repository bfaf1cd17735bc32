import type { Page } from '@playwright/test';
import { demoPassword } from '../server/data/accounts';
import { expect, test } from './fixtures';

/** Simulates a build that has several languages. */
const withLanguages = (page: Page) =>
  page.addInitScript(() => {
    let settings = {};
    Object.defineProperty(globalThis, 'storage', {
      get: () => settings,
      set: (given) => {
        settings = Object.assign(given, { SEVERAL_LANGUAGES: '1' });
      },
    });
  });

const words = {
  en: {
    user: 'Type your user name',
    password: 'Type your password',
    consent: 'I have read and agree to',
    logIn: 'Log in',
    list: 'Quality issues',
    state: 'To fix',
    create: 'New',
    form: 'New quality issue',
    submit: 'Submit',
    refusal: 'Choose a lot',
  },
  es: {
    user: 'Escriba su usuario',
    password: 'Escriba su contraseña',
    consent: 'He leído y acepto',
    logIn: 'Iniciar sesión',
    list: 'Calidad',
    state: 'Por corregir',
    create: 'Nuevo',
    form: 'Nueva incidencia de calidad',
    submit: 'Enviar',
    refusal: 'Elija un lote',
  },
};

/** Logs in with the texts of a language and opens the list of quality issues. */
async function openIssues(page: Page, language: keyof typeof words) {
  const text = words[language];
  await withLanguages(page);
  await page.goto(`/?lang=${language}`);
  await page.getByPlaceholder(text.user).fill('zhangjian');
  await page.getByPlaceholder(text.password).fill(demoPassword);
  await page.getByRole('checkbox', { name: text.consent }).click();
  await page.getByRole('button', { name: text.logIn, exact: true }).click();
  await page.getByRole('button', { name: '滨江花园一期' }).click();
  // The names that the company has written in its menu are not translated.
  await page.getByRole('button', { name: '质量检查', exact: true }).click();
  await expect(page.getByRole('heading', { name: text.list })).toBeVisible();
}

for (const language of ['en', 'es'] as const) {
  const text = words[language];
  test(`a user logs in, opens the open issues and sees the missing fields of a new one in the language ${language}`, async ({
    ownPage,
  }) => {
    const page = await ownPage();
    await openIssues(page, language);
    await expect(page.getByText(text.state, { exact: true }).first()).toBeVisible();
    await page.getByRole('button', { name: text.create, exact: true }).click();
    await expect(page.getByRole('heading', { name: text.form })).toBeVisible();
    await page.getByRole('button', { name: text.submit, exact: true }).click();
    await expect(page.getByText(text.refusal).first()).toBeVisible();
  });
}

test('the page that shows a model uses the language of the client', async ({ ownPage }) => {
  test.setTimeout(180_000);
  const page = await ownPage();
  await openIssues(page, 'en');
  await page.getByRole('tab', { name: 'Model' }).click();
  await page.getByRole('button', { name: '结构', exact: true }).click();
  await page.getByRole('button', { name: /^1号楼.rvt/ }).click();
  const viewer = page.getByRole('main').locator('iframe').contentFrame();
  await expect(viewer.getByRole('button', { name: 'Model tree' })).toBeVisible({ timeout: 60_000 });
  await expect(viewer.getByRole('button', { name: /^Record \d/ }).first()).toBeVisible();
  await expect(viewer.locator('html')).toHaveAttribute('lang', 'en');
  await expect(viewer.locator('body')).not.toContainText(/[\u4e00-\u9fff]/, { useInnerText: true });
});
