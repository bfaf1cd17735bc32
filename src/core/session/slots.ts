/** What the session needs from higher layers; the client fills it in at start. */
export interface SessionSlots {
  /** Applies the current tenant's theme. */
  syncTheme(): void;
  hideToast(): void;
  /** Questions to a user end with his login. */
  closeDialogs(): void;
  /** Web modules on a phone keep logins of their own; whoever logs in next must not stand in them. */
  forgetWebLogins(): void;
  /** Tells the user something in one short line. */
  showMessage(text: string): void;
  /** Light headers need dark text in the status bar. */
  hasLightHeader(): boolean;
  /** The edition starts projects on a web page instead of the client's own home. */
  hasWebHome(): boolean;
  /** Where it cannot be asked nobody can log in. */
  reachesServer(): boolean;
  /** Starts the client anew, for instance because another window changed the user, the tenant or the project. */
  restart(): void;
}

export const sessionSlots: Partial<SessionSlots> = {};
