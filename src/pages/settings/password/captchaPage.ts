/** The script of the captcha service draws the sliding puzzle. The page reports the result to the client. */
export const captchaPage = (captchaId: string): string => `<!doctype html>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>body { margin: 0; padding: 16px; box-sizing: border-box }</style>
<div id="captcha"></div>
<script>
  function tell(record) { window.ReactNativeWebView.postMessage(JSON.stringify(record)); }
  function fail() { tell({ failed: true }); }
  function start() {
    initNECaptcha({
      captchaId: ${JSON.stringify(captchaId)},
      element: '#captcha',
      mode: 'embed',
      width: '100%',
      onVerify: function (error, data) { if (!error) tell({ validate: data.validate }); }
    }, undefined, fail);
  }
</script>
<script src="https://cstaticdun.126.net/load.min.js" onload="start()" onerror="fail()"></script>`;
