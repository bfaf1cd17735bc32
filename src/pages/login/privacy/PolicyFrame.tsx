import { WebView } from 'react-native-webview';

/** A text page of the server. It gets nothing of the client. */
export const PolicyFrame = ({ url }: { url: string }) => (
  <WebView source={{ uri: url }} javaScriptEnabled={false} incognito startInLoadingState />
);
