import { t } from './language/texts';

/** An error whose message is shown to the user. */
export class CannotShow extends Error {}

/** The server rejects the token. */
export class TokenRefused extends CannotShow {
  constructor() {
    super(t('预览已失效，请重新打开'));
  }
}
