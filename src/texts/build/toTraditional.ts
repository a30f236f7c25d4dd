/**
 * The dictionary speaks of computers, and for Taiwan. In an exchange, and in Hong Kong too, these
 * are the usual words. The longer ones stand first.
 */
const USUAL: readonly (readonly [string, string])[] = [
  ['重置檢視', '重設視圖'],
  ['驗證碼的資訊', '驗證碼的訊息'],
  ['數字貨幣', '數位貨幣'],
  ['單隻有', '單只有'],
  ['自定義', '自訂'],
  ['許可權', '權限'],
  ['使用者', '用戶'],
  ['最佳化', '優化'],
  ['二維碼', 'QR碼'],
  ['收件箱', '收件匣'],
  ['全屏', '全螢幕'],
  ['繫結', '綁定'],
  ['型別', '類型'],
  ['檢視', '查看'],
  ['傳送', '發送'],
  ['重置', '重設'],
  ['谷歌', 'Google'],
  ['賬', '帳'],
  ['臺', '台'],
];

/** Answers how simplified Chinese is written where traditional characters are read: other words too. */
export async function traditionalWriter(): Promise<(text: string) => string> {
  const { Converter } = await import('opencc-js/cn2t');
  const convert = Converter({ from: 'cn', to: 'twp' });
  return (text) =>
    USUAL.reduce((written, [odd, usual]) => written.replaceAll(odd, usual), convert(text));
}
