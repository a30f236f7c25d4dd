/** Text in English and Chinese. `site.js` selects the language when the page is displayed. */
export type BilingualText = readonly [en: string, zh: string];

export interface Article {
  readonly title: BilingualText;
  readonly parts: readonly (readonly [heading: BilingualText, body: BilingualText])[];
}

export const ARTICLES: Readonly<Record<string, Article>> = {
  agreement: {
    title: ['User agreement', '用户协议'],
    parts: [
      [
        ['1. Your account', '一、账户'],
        [
          'You open one account for yourself, keep its password and codes to yourself, and tell us at once when somebody else has used it.',
          '您只能为本人开立一个账户，应妥善保管密码与验证码；如发现他人使用您的账户，请立即通知我们。',
        ],
      ],
      [
        ['2. Trading', '二、交易'],
        [
          'Prices can change quickly. Orders that have been filled are final. With leverage you can lose all that you have put in.',
          '数字资产价格波动较大，已成交的委托不可撤销。使用杠杆可能导致您损失全部保证金。',
        ],
      ],
      [
        ['3. Deposits and withdrawals', '三、充值与提现'],
        [
          'Payments over a network can’t be taken back. Check the address, the network and the memo before you confirm.',
          '链上转账不可撤回，确认前请核对地址、网络与标签。',
        ],
      ],
    ],
  },
  privacy: {
    title: ['Privacy policy', '隐私政策'],
    parts: [
      [
        ['What we keep', '我们保存的信息'],
        [
          'What you tell us when you register and verify who you are, your orders and payments, and the devices that you sign in with.',
          '您在注册与身份认证时提供的信息、您的委托与资金记录，以及登录所用的设备。',
        ],
      ],
      [
        ['What we use it for', '信息的用途'],
        [
          'To run your account, to protect it, and to meet the law. We sell none of it.',
          '用于提供服务、保障账户安全并履行法律义务。我们不会出售您的信息。',
        ],
      ],
    ],
  },
};

export const ACTIVITIES: readonly (readonly [BilingualText, BilingualText, link: string])[] = [
  [
    ['Spring trading cup', '春季交易大赛'],
    ['Trade futures and share 50,000 USDT', '合约交易瓜分 50,000 USDT 奖池'],
    'main/futures?symbol=BTCUSDT',
  ],
  [
    ['Invite friends', '邀请好友'],
    ['Up to 30% of their fees are yours', '最高享 30% 手续费返佣'],
    'invite',
  ],
  [
    ['First deposit', '首充奖励'],
    ['Deposit 100 USDT and get a bonus of 10', '首次充值 100 USDT 即送 10 USDT 体验金'],
    'recharge?usdt',
  ],
];
