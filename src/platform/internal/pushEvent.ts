/** A message from the server. `mobileData` is its JSON text. */
export interface PushEvent {
  mobileData: string;
  tenantId: string;
}

type Data = Record<string, unknown> | null | undefined;

/** Depending on the system, the message is in the notification's own data or in the whole payload. */
export const eventIn = (...places: Data[]): PushEvent | undefined => {
  const data = places.find((place) => place?.mobileData !== undefined);
  if (!data) return undefined;
  const { mobileData, tenantId = '' } = data;
  return {
    mobileData: typeof mobileData === 'string' ? mobileData : JSON.stringify(mobileData),
    tenantId: String(tenantId),
  };
};

/** Another application opens the client by a link that contains a login. */
export const wakeEvent = (address: string): PushEvent | undefined =>
  /^[^:]+:\/\/wakeApp\b/i.test(address)
    ? { mobileData: JSON.stringify({ messageType: 'wakeApp', openUrl: address }), tenantId: '0' }
    : undefined;
