/** A message of the server on its way to the client; `mobileData` is its JSON text. */
export interface PushEvent {
  mobileData: string;
  tenantId: string;
}

type Data = Record<string, unknown> | null | undefined;

/** Where the message stands in a notification depends on the system: in its own data, or in all that was sent. */
export const eventIn = (...places: Data[]): PushEvent | undefined => {
  const data = places.find((place) => place?.mobileData !== undefined);
  if (!data) return undefined;
  const { mobileData, tenantId = '' } = data;
  return {
    mobileData: typeof mobileData === 'string' ? mobileData : JSON.stringify(mobileData),
    tenantId: String(tenantId),
  };
};

/** Another application wakes the client by a link that carries a login. */
export const wakeEvent = (address: string): PushEvent | undefined =>
  /^[^:]+:\/\/wakeApp\b/i.test(address)
    ? { mobileData: JSON.stringify({ messageType: 'wakeApp', openUrl: address }), tenantId: '0' }
    : undefined;
