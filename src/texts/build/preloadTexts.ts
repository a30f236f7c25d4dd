/**
 * Runs as an inline script in the page's head, so that the texts load in parallel with the app's
 * script. The build copies only this function, so it must not use anything outside except its
 * argument. A wrong guess merely loads a file in vain.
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
