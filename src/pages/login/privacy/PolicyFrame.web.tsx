/** A text page of the server. It gets nothing of the client. */
export const PolicyFrame = ({ url }: { url: string }) => (
  <iframe src={url} title={url} sandbox="" style={{ flex: 1, width: '100%', border: 0 }} />
);
