import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';
import { joinTexts, readTextFiles } from './readTextFiles';
import { loadTraditionalConverter } from './toTraditional';

const toTraditional = await loadTraditionalConverter();

test.each([
  ['登录', '登入'],
  ['最小价格变动单位', '最小價格變動單位'],
  ['设置', '設定'],
  ['默认', '預設'],
  ['网络', '網路'],
  ['账户信息', '帳戶資訊'],
  ['消息', '訊息'],
  ['短信', '簡訊'],
  ['搜索', '搜尋'],
  ['屏幕', '螢幕'],
  ['实时数据', '即時數據'],
  ['链接', '連結'],
  ['保存图片', '儲存圖片'],
  ['绑定邮箱', '綁定郵箱'],
  ['注销账号', '註銷帳號'],
  ['合约代码', '合約代碼'],
  ['回调幅度', '回調幅度'],
  ['立即成交并取消', '立即成交並取消'],
  ['大额发放确认', '大額發放確認'],
  ['杠杆只影响最大可开', '槓桿只影響最大可開'],
  ['用户协议', '用戶協議'],
  ['订单类型', '訂單類型'],
  ['发送验证码', '發送驗證碼'],
  ['没有相册权限', '沒有相簿權限'],
  ['查看详情', '查看詳情'],
  ['限价单只有', '限價單只有'],
  ['平台', '平台'],
  ['最多{count}个账户', '最多{count}個帳戶'],
  ['确定退出账号吗？', '確定登出嗎？'],
  ['再按一次退出', '再按一次退出'],
  ['通过第三方买币', '透過第三方買幣'],
  ['未通过审核', '未通過審核'],
  ['请输入手机号', '請輸入手機號碼'],
  ['手机号码', '手機號碼'],
])('converts %s to %s', (simplified, traditional) =>
  expect(toTraditional(simplified)).toBe(traditional),
);

test('leaves no words that are only used in mainland China', () => {
  const texts = joinTexts(readTextFiles(fileURLToPath(new URL('../..', import.meta.url))), 'zh');
  const mainland = /登錄|設置|默認|信息|賬|軟件|屏幕|短信|視頻|臺|隻|髮|杆/;
  expect(
    Object.values(texts)
      .map(toTraditional)
      .filter((text) => mainland.test(text)),
  ).toEqual([]);
});
