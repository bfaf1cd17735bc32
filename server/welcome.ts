import { accounts, demoPassword, messageCode } from './data/accounts';
import { tenantOf } from './data/tenants';

/** Chinese characters are twice as wide as others. */
const pad = (text: string, width: number) =>
  text + ' '.repeat(Math.max(0, width - [...text].reduce((sum, one) => sum + (one > '\u2e7f' ? 2 : 1), 0)));

/** The text for a user who has just started the server. */
export function welcome({ phoneUrl, webUrl }: { phoneUrl: string; webUrl: string }) {
  const rows = accounts().map(({ username, name, about, phone, members }) =>
    [
      pad(username, 11),
      pad(name, 6),
      pad(phone, 13),
      pad(about, 20),
      members.map((one) => `${tenantOf(one.tenantId).name} (${one.tenantId})`).join(', '),
    ].join(' '),
  );
  return `
Phone client  ${phoneUrl}
Web edition   ${webUrl}

Demo accounts, password ${demoPassword}; the code of every text message and e-mail is ${messageCode}

  ${rows.join('\n  ')}
`;
}
