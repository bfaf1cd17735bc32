import { t } from './language/texts';

/** A failure whose message tells the user what is wrong. */
export class CannotShow extends Error {}

/** The server no longer knows the token. */
export class TokenRefused extends CannotShow {
  constructor() {
    super(t('预览已失效，请重新打开'));
  }
}
