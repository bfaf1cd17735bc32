/*
 * Builds the form fields that the pages for members share: account, phone, name, post, period of
 * access and the active switch. Each field turns its value into the keys of the request, and some
 * give more than one key. Stored values of existing members get milder checks than new input, so
 * that old data does not block a change elsewhere in the form.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import type { Field } from '#/forms/engine';
import { needed, pageLine, switchLine, textLine } from '#/forms/plainFields';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import type { Member, Role } from '#/services/organisation';
import type { ProjectMember } from '#/services/projectSetup';

/**
 * Eleven digits, starting with 13 to 19: '13800000000' passes, '12000000000' does not.
 */
const checkPhone = (text: string) => (/^1[3-9]\d{9}$/.test(text) ? undefined : t('请填写正确格式的手机号'));

/**
 * `title` and `missing` are untranslated texts, which `line` passes to `t`.
 */
type Line = [dataKey: string, title: string, missing: string, value?: string];

const line = ([dataKey, title, missing, value]: Line): Field =>
  needed(textLine(dataKey, { title: t(title), value, required: true, asTyped: dataKey === 'loginName' }), t(missing));

export const accountLine = (value?: string) => line(['loginName', '账号', '请填写账号', value]);

/** Always accepts the known number, because existing members may have none, or a foreign one. */
export const knownPhoneLine = (known = '', required = false): Field => ({
  ...textLine('phone', {
    title: t('手机'),
    value: known,
    required,
    keyboardType: 'phone-pad',
    // A stored '021-555' is accepted as long as it is unchanged. Once edited, the number has to
    // pass `checkPhone`.
    check: (text) => (text === known ? undefined : checkPhone(text)),
  }),
  // Numbers from the contacts can contain separators and a country code.
  convert: (text) => ({ phone: text === known ? known : String(text ?? '').replace(/^\s*\+86|[\s-]/g, '') }),
});
/**
 * With '' as the known number, an empty text would pass the check above, so `needed` has to demand
 * one. When converted, '+86 138-0000-0000' becomes '13800000000'.
 */
export const phoneLine = () => needed(knownPhoneLine('', true), t('请填写手机号'));
export const nameLine = (value?: string) => line(['name', '姓名', '请填写姓名', value]);

/**
 * Shows a detail of the chosen account. It has no `onPress`, as phone and name come with the
 * account.
 */
const row = (title: string, content = '') => (
  <DetailLinkRow title={title} content={content} hideArrow bottomSeparator="indent" />
);

/** An account of the tenant, found by its name. */
export const knownAccount = (navigation: MaybeNavigator, own: { projectId: Id; tenantId: Id }): Field => ({
  dataKey: 'loginName',
  // The value is the whole account, undefined until one is chosen. Until then only the account row
  // appears, with its placeholder.
  render: (field, change) => {
    const { loginName, phone, name } = (field.value ?? {}) as Partial<Member>;
    const onChoose = (account: Member) => change(account, true);
    return (
      <>
        <DetailLinkRow
          title={t('账号')}
          content={loginName}
          placeholder={t('必填项')}
          showStar
          bottomSeparator="indent"
          onPress={() => storage.pushNext(navigation, 'MemberSearchPage', { ...own, onChoose })}
        />
        {!!loginName && row(t('手机'), phone)}
        {!!loginName && row(t('姓名'), name)}
      </>
    );
  },
  // Gives three keys, although `dataKey` names one, so this field stands in for the separate
  // account, phone and name lines.
  convert: (account) => {
    const { loginName, phone, name } = account as Member;
    return { loginName, phone, name };
  },
  valid: (converted) => (converted?.loginName ? undefined : t('请选择账号')),
});

/** The post of a member, the period of access, and whether the member is active. */
export const membershipFields = (navigation: MaybeNavigator, tenantId: Id, member?: ProjectMember): Field[] => [
  {
    ...pageLine<Partial<Role>>('roleId', {
      title: t('岗位名称'),
      value: member?.roleId || member?.title ? { id: member.roleId, name: member.title } : undefined,
      required: true,
      nameOf: ({ name }) => name,
      // The current post goes along so that the list can mark it.
      open: (selectedRole, onChoose) =>
        storage.pushNext(navigation, 'MemberRoleListPage', { tenantId, selectedRole, onChoose }),
      // The post's name is sent as `title`: { id: 7, name: 'A' } becomes { roleId: 7, title: 'A'
      // }.
      convert: ({ id, name }) => ({ roleId: id, title: name }),
    }),
    // Existing members may have a post without an id, which must not prevent other changes.
    valid: (converted) => (converted?.roleId || converted?.title ? undefined : t('请选择岗位名称')),
  },
  {
    ...textLine('authPeriod', {
      title: t('授权期限（天）'),
      value: Number(member?.authPeriod ?? -1) < 0 ? '' : String(member?.authPeriod),
      placeholder: t('至项目结束'),
      keyboardType: 'number-pad',
    }),
    // An empty field stands for access until the end of the project and is sent as -1, and a
    // negative stored period is shown as empty again. '30' stays a text. '0' is refused, unless it
    // is the stored value.
    convert: (text) => ({ authPeriod: String(text).trim() || -1 }),
    // An invalid stored value must not prevent other changes.
    valid: (converted) =>
      /^(-1|[1-9]\d*)$/.test(String(converted?.authPeriod ?? -1)) ||
      converted?.authPeriod === String(member?.authPeriod)
        ? undefined
        : t('请填写整数天数'),
  },
  switchLine('active', { title: t('启用'), value: member?.active !== false }),
];
