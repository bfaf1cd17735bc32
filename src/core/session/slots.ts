/** Functions that the session needs from higher layers. The client sets them at start-up. */
export interface SessionSlots {
  /** Applies the current tenant's theme. */
  syncTheme(): void;
  hideToast(): void;
  /** Closes open dialogs when the login ends. */
  closeDialogs(): void;
  /** Web modules on a phone have logins of their own. They must not be passed to the next user. */
  forgetWebLogins(): void;
  /** Shows a short message to the user. */
  showMessage(text: string): void;
  /** Light headers need dark text in the status bar. */
  hasLightHeader(): boolean;
  /** The edition uses a web page as the home page of projects. */
  hasWebHome(): boolean;
  /** Whether the server can be reached. Otherwise no login is possible. */
  reachesServer(): boolean;
  /** Restarts the client, for example because another window has changed the user, the tenant or the project. */
  restart(): void;
}

export const sessionSlots: Partial<SessionSlots> = {};
