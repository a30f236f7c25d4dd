/**
 * Runs in the page's head, so that the texts are fetched together with the script that asks for
 * them. It stands alone there: nothing from outside but its argument. A wrong guess costs a file.
 */
export function preloadTexts(files: Readonly<Record<string, string>>) {
  let locale = navigator.language;
  try {
    locale = localStorage.getItem('tembix:locale') || locale;
  } catch {}
  const language = /^zh.*(Hant|TW|HK|MO)/.test(locale) ? 'zh-Hant' : locale.slice(0, 2);
  const link = document.createElement('link');
  link.rel = 'modulepreload';
  link.href = files[language] ?? files.en ?? '';
  document.head.append(link);
}
