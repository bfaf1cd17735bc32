import { Component } from 'react';

interface Props {
  source: { uri?: string };
}

/** Replaces a web view. The scripts that the client runs in the page are passed to the path that simulates it. */
export class WebView extends Component<Props> {
  static page: (script: string) => void = () => undefined;

  injectJavaScript = (script: string) => WebView.page(script);
  reload = () => undefined;
  goBack = () => undefined;
  render() {
    return null;
  }
}
