import { Component } from 'react';

interface Props {
  source: { uri?: string };
}

/** Stands where a web view would show a page. What the client runs in the page goes to whoever plays it. */
export class WebView extends Component<Props> {
  static page: (script: string) => void = () => undefined;

  injectJavaScript = (script: string) => WebView.page(script);
  reload = () => undefined;
  goBack = () => undefined;
  render() {
    return null;
  }
}
