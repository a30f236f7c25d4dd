/**
 * How an exchange speaks in Taiwan and in Hong Kong, beside what only needs other characters. The
 * longer words stand first.
 */
const WORDS: readonly (readonly [string, string])[] = [
  ['操作系統', '作業系統'],
  ['驗證碼的信息', '驗證碼的訊息'],
  ['數字貨幣', '數位貨幣'],
  ['數字資產', '數位資產'],
  ['剪貼板', '剪貼簿'],
  ['二維碼', 'QR碼'],
  ['自定義', '自訂'],
  ['分辨率', '解析度'],
  ['重命名', '重新命名'],
  ['收件箱', '收件匣'],
  ['文件夾', '資料夾'],
  ['文件', '檔案'],
  ['登錄', '登入'],
  ['設置', '設定'],
  ['默認', '預設'],
  ['信息', '資訊'],
  ['消息', '訊息'],
  ['短信', '簡訊'],
  ['網絡', '網路'],
  ['支持', '支援'],
  ['添加', '新增'],
  ['創建', '建立'],
  ['保存', '儲存'],
  ['激活', '啟用'],
  ['禁用', '停用'],
  ['密鑰', '金鑰'],
  ['密匙', '金鑰'],
  ['設備', '裝置'],
  ['端口', '連接埠'],
  ['鏈接', '連結'],
  ['搜索', '搜尋'],
  ['實時', '即時'],
  ['加載', '載入'],
  ['聯繫', '聯絡'],
  ['回復', '回覆'],
  ['相冊', '相簿'],
  ['字符', '字元'],
  ['粘貼', '貼上'],
  ['在線', '線上'],
  ['打印', '列印'],
  ['界面', '介面'],
  ['全屏', '全螢幕'],
  ['屏幕', '螢幕'],
  ['視頻', '影片'],
  ['軟件', '軟體'],
  ['程序', '程式'],
  ['重置', '重設'],
  ['谷歌', 'Google'],
  ['安卓', 'Android'],
  ['週歲', '歲'],
  ['賬', '帳'],
  ['臺', '台'],
  // Characters that the converter mistakes, not knowing these words.
  ['髮放', '發放'],
  ['槓杆', '槓桿'],
  ['隻有', '只有'],
  ['隻影響', '只影響'],
  ['成交併', '成交並'],
  ['摺合', '折合'],
  ['价格', '價格'],
  ['伙伴', '夥伴'],
  ['划走', '劃走'],
  ['劃過', '滑過'],
];

/** Answers how simplified Chinese is written where traditional characters are read: other words too. */
export async function traditionalWriter(): Promise<(text: string) => string> {
  const { Converter } = await import('opencc-js/cn2t');
  // Its own words are those of computers: "delete the account" would become "log out".
  const convert = Converter({ from: 'cn', to: 'tw' });
  return (text) =>
    WORDS.reduce((written, [mainland, word]) => written.replaceAll(mainland, word), convert(text));
}
