/**
 * Holds a small web page as a map from relative path to file text, next to a version string. The
 * HTML loads the stylesheet and the script, and the script fetches the rules and builds one
 * section for each. These references are plain relative paths, so renaming a key of the map also
 * means changing the text that refers to it.
 */
export const version = '1.0.3';

/**
 * Each entry is a title and its text, in the order in which the handbook's script unpacks them.
 * The search joins both, so a word from either one finds the rule.
 */
const rules = [
  ['临边防护', '楼板、屋面和阳台边设高1.2米的双道栏杆，下设踢脚板。'],
  ['脚手架', '搭设后经验收挂牌方可使用，六级以上大风后重新检查。'],
  ['临时用电', '一机一闸一漏一箱，电缆架空或穿管，不得拖地。'],
  ['动火作业', '办理动火证，清除周围可燃物，配灭火器和看火人。'],
  ['起重吊装', '吊装半径内不得站人，信号工持证指挥。'],
  ['受限空间', '先通风、再检测、后作业，外面有人监护。'],
];

/** A handbook that is also needed without a network, for example in a basement. */
export const demoPackage = {
  'index.html': `<!doctype html><html lang="zh"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1"><title>现场安全手册</title>
<link rel="stylesheet" href="css/handbook.css">
<h1>现场安全手册</h1><input type="search" placeholder="搜索" aria-label="搜索"><main></main>
<script src="js/handbook.js"></script>`,
  'css/handbook.css': `body{font:17px/1.6 system-ui,sans-serif;margin:0;padding:16px;color:#333;background:#f8f8f8}
h1{font-size:20px;margin:0 0 12px}h2{font-size:17px;margin:0}p{margin:4px 0 0}
input{box-sizing:border-box;width:100%;height:48px;padding:0 12px;font:inherit;border:1px solid #ccc;border-radius:8px}
section{background:#fff;border-radius:8px;padding:12px 16px;margin-top:12px}`,
  'js/handbook.js': `const main = document.querySelector('main');
const show = (rules) => main.replaceChildren(...rules.map(([title, text]) => {
  const section = document.createElement('section');
  section.append(Object.assign(document.createElement('h2'), { textContent: title }));
  section.append(Object.assign(document.createElement('p'), { textContent: text }));
  return section;
}));
fetch('data/rules.json').then((answer) => answer.json()).then((rules) => {
  show(rules);
  document.querySelector('input').addEventListener('input', ({ target }) =>
    show(rules.filter((rule) => rule.join().includes(target.value))));
});`,
  'data/rules.json': JSON.stringify(rules),
};
