/*
 * Builds a small HTML document with sharing buttons and shows it in WebFrame. The script address
 * and the account come from environment variables when the module loads. Without a script address
 * the source is null, and WebFrame shows its empty view instead.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import type { WebPageSource } from '#/platform/window/WebPage';
import { WebFrame, type WebNavigation } from './WebFrame';

/** Settings of an external service for sharing on social networks. A build without them shows nothing. */
const widget = {
  script: process.env.EXPO_PUBLIC_SHARE_SCRIPT ?? '',
  account: process.env.EXPO_PUBLIC_SHARE_ACCOUNT ?? '',
};

/**
 * Each name ends up in the class of an empty link, so twi gives the class bds_twi.
 */
const buttons = ['fbook', 'twi', 'tsina', 'tqq', 'baidu'].map((name) => `<a class="bds_${name}"></a>`).join('');

/** The service requires that its script is loaded again every hour. */
const shareDocument = (script: string, account: string): string => `<!doctype html>
<html><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1,maximum-scale=1,user-scalable=no"></head>
<body><form><div id="bdshare" class="bdshare_t bds_tools get-codes-bdshare">
<span class="bds_more">${t('更多')} </span>${buttons}<label>${t('分享')} </label></div></form>
<script id="bdshare_js" data="type=tools&amp;uid=${encodeURIComponent(account)}"></script>
<script id="bdshell_js"></script>
<script>document.getElementById('bdshell_js').src =
${JSON.stringify(`${script}?cdnversion=`)} + Math.ceil(Date.now() / 3600000);</script></body></html>`;

export default function SharePage({ navigation }: { navigation: WebNavigation }) {
  // Built once, so the source stays the same object across renders. The document computes the hour
  // number itself when it runs: 7200001 ms divided by 3600000 rounds up to 3, as does every later
  // time up to 10800000.
  const [source] = useState<WebPageSource | null>(() =>
    widget.script ? { html: shareDocument(widget.script, widget.account) } : null,
  );
  return <WebFrame navigation={navigation} source={source} title={t('分享')} />;
}
