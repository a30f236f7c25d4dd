import type { SignedInCall } from '../../../http/route';
import type { Translate } from '.';

/** Returns the URL of a page on the exchange's website. */
const webPageUrl = ({ headers }: SignedInCall, path: string) =>
  `http://${String(headers.host).replace(/^api\./, 'www.')}/${path}`;

interface Term {
  readonly words: RegExp;
  explain(call: SignedInCall, translate: Translate): string;
}

export const GLOSSARY: readonly Term[] = [
  {
    words: /liquidat|强平|爆仓/i,
    explain: (call, translate) =>
      translate(
        `**Liquidation** closes a position once its margin no longer covers its loss.

- The higher the leverage, the nearer is the liquidation price
- More margin moves it away
- A stop loss closes the position before

> More stands in the [user agreement]({page}).`,
        `**强平**是指保证金不足以覆盖亏损时，系统自动平仓。

- 杠杆越高，强平价格越近
- 追加保证金可以让强平价格远离
- 设置止损可以提前离场

> 详情请查看[用户协议]({chinesePage})。`,
        {
          values: {
            page: webPageUrl(call, 'en_US/cms/agreement'),
            chinesePage: webPageUrl(call, 'zh_CN/cms/agreement'),
          },
        },
      ),
  },
  {
    words: /stop loss|止损/i,
    explain: (_, translate) =>
      translate(
        `A **stop loss** closes your position at a price that you choose.

1. Open the position in *Futures*
2. Tap **TP/SL**
3. Enter the price, and confirm`,
        `**止损**会在您设定的价格自动平仓。

1. 在*合约*页打开仓位
2. 点击**止盈止损**
3. 输入价格并确认`,
      ),
  },
];
