/*
 * Tests how nested settings become a flat list of groups, and how one changed value gets into the
 * tenant's record. The last test follows a text that is stored in the source language but shown in
 * the user's.
 */
import i18next from 'i18next';
import { registerLanguagePack } from '#/core/i18n';
import { inUserTexts, settingText } from '#/core/settingTexts';
import { groupsOf, withSetting } from './groups';

/**
 * `kinds` is an array, so it is not offered as a field, but it must still be copied along with its
 * group.
 */
const inForce = { form: { images: { enable: true, max: 9, kinds: ['a'] }, title: '表单' }, detail: { show: true } };
const path = ['qualityConfig', 'form', 'images'];
const off = { key: 'enable', value: false };
/**
 * The group `images` as copied whole from `inForce`, with `off` applied.
 */
const images = { enable: false, max: 9, kinds: ['a'] };

test('a group comes before its subgroups, with its own settings', () => {
  // Arrays have to match in length, so a third field for `kinds` would fail the test.
  expect(groupsOf(inForce, ['qualityConfig'])).toMatchObject([
    { path: path.slice(0, 2), name: '新建单据配置(form)', fields: [{ key: 'title' }] },
    { path, name: '现场照片配置(images)', fields: [{ key: 'enable', name: '是否可用' }, { key: 'max' }] },
    { name: '详情配置(detail)' },
  ]);
});

test.each([
  ['a module that the tenant has not touched gets the one group', {}, { form: { title: '表单', images } }],
  ['a missing group comes whole', { form: { title: '新' } }, { form: { title: '新', images } }],
  [
    'one value changes, and no other',
    { form: { images: { max: 3 } } },
    { form: { images: { max: 3, enable: false } } },
  ],
])('%s', (_what, qualityConfig: object, changed) => {
  // An empty object stands for a module that the record lacks, so its key is left out. `other`
  // shows that the remaining modules stay.
  const record = Object.keys(qualityConfig).length ? { other: 1, qualityConfig } : { other: 1 };
  expect(withSetting(record, inForce, path, off)).toEqual({ other: 1, qualityConfig: changed });
});

test('a user with another language changes one value, and the other texts stay untranslated', () => {
  registerLanguagePack({ en: { 品牌: 'Brand' } }, 'en', i18next);
  const brand = { enable: true, title: settingText('品牌') };
  const { facilityConfig } = withSetting({}, { form: { brand } }, ['facilityConfig', 'form', 'brand'], off);
  // The stored title stays Chinese although English is in use; only `inUserTexts` translates it.
  expect(facilityConfig).toEqual({ form: { brand: { enable: false, title: '品牌' } } });
  expect(inUserTexts(facilityConfig)).toEqual({ form: { brand: { enable: false, title: 'Brand' } } });
});
