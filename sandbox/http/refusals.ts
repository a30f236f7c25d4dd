import type { AmountRange } from '@/lib/copying';
import { Refusal } from './route';

const refusal = (code: string, en: string, zh: string) => () => new Refusal(code, { en, zh });

/** All refusals of the exchange. Usage: `throw refusals.insufficientBalance()`. */
export const refusals = {
  notFound: refusal('404', 'Not found', '不存在'),
  signedOut: refusal('10002', 'Please sign in', '请先登录'),

  scannedCodeExpired: refusal('10031', 'The QR code has expired', '二维码已过期'),
  codeRequestedTooSoon: refusal(
    '10210',
    'Please wait a minute before you ask for another code',
    '发送过于频繁，请一分钟后再试',
  ),
  codeExpired: refusal('10211', 'The verification code has expired', '验证码已过期，请重新获取'),
  wrongCode: refusal('10212', 'Wrong verification code', '验证码错误'),
  tookTooLong: refusal('10213', 'This took too long. Please start again', '操作已超时，请重新开始'),
  wrongAuthenticatorCode: refusal('10214', 'Wrong authenticator code', '身份验证器验证码错误'),
  usedAuthenticatorCode: refusal(
    '10229',
    'This authenticator code has been used. Please wait for the next one',
    '该身份验证器验证码已使用，请等待下一个验证码',
  ),
  tooManyAuthenticatorCodes: refusal(
    '10230',
    'Too many wrong authenticator codes. Please try again in 5 minutes',
    '身份验证器验证码错误次数过多，请 5 分钟后再试',
  ),
  wrongAccount: refusal('10215', 'Wrong account or password', '账号或密码错误'),
  wrongPassword: (attemptsLeft: number) =>
    new Refusal('10215', {
      en: `Wrong account or password. Attempts left: ${attemptsLeft}`,
      zh: `账号或密码错误，还可尝试 ${attemptsLeft} 次`,
    }),
  passwordLocked: (minutes: number) =>
    new Refusal('10216', {
      en: `Too many wrong passwords. Try again in ${minutes} minutes, or reset your password`,
      zh: `密码错误次数过多，请 ${minutes} 分钟后再试，或重置密码`,
    }),
  noSuchInvitation: refusal('10217', 'No such referral code', '推荐码不存在'),
  accountExists: refusal('10218', 'This account exists already', '账号已存在，请登录'),
  notRegistered: refusal('10219', 'This account is not registered yet', '账号还未注册'),
  linkedAlready: refusal('10220', 'This account is linked already', '该账号已绑定'),
  passkeyRefused: refusal('10221', 'The passkey was not accepted', '通行密钥验证失败'),

  accountDeleted: refusal(
    '10222',
    'This address or number belonged to a deleted account and cannot be used again',
    '该邮箱或手机号所属账号已注销，无法再次使用',
  ),
  contactTaken: refusal(
    '10223',
    'This address or number is used by an account already',
    '该邮箱或手机号已被使用',
  ),
  authenticatorNeeded: refusal('10224', 'Please link an authenticator first', '请先绑定身份验证器'),
  phoneNeeded: refusal('10225', 'Please link a phone number first', '请先绑定手机号'),
  notDeletable: refusal(
    '10227',
    'The account does not meet the conditions for its deletion',
    '不满足注销账号的要求',
  ),
  linkedElsewhere: refusal(
    '10228',
    'It is linked to another account already',
    '该第三方账户已关联其他账号',
  ),

  nameChangedToday: refusal(
    '10240',
    'You can change your nickname once a day',
    '昵称每1天仅允许修改1次',
  ),
  nameUnderReview: refusal(
    '10241',
    'Your last nickname is still under review',
    '昵称正在审核中，请耐心等待',
  ),
  tooManyPictures: refusal('10242', 'You have 10 pictures already', '最多可上传 10 张头像'),
  noPhoto: refusal(
    '10243',
    'Only PNG and JPEG photos of up to 5 MB',
    '仅支持PNG/JPG/JPEG，每张大小限制在5M以内',
  ),
  documentsUnderReview: refusal(
    '10244',
    'Your documents are under review already',
    '证件信息正在审核中，请勿重复提交',
  ),

  tooManyQuickEntries: refusal('160103', 'Too many quick entries', '金刚区数量超出上限'),
  noSuchQuickEntry: (id: number) =>
    new Refusal('160004', { en: `No quick entry with id=${id}`, zh: `快捷入口不存在 id=${id}` }),
  searchDown: refusal('160903', 'Search is busy. Please try again', '搜索繁忙，请稍后重试'),

  notTradingYet: refusal('31001', 'This pair is not trading yet', '该交易对尚未开放交易'),
  tooManyDecimals: (en: string, zh: string, decimals: number) =>
    new Refusal('31002', {
      en: `${en} has at most ${decimals} decimals`,
      zh: `${zh}最多 ${decimals} 位小数`,
    }),
  belowMinAmount: (min: string) =>
    new Refusal('31003', { en: `The least amount is ${min}`, zh: `最小下单金额为 ${min}` }),
  farFromMarket: refusal('31004', 'The price is too far from the market', '委托价格偏离市场价过大'),
  noSuchOrder: refusal('31005', 'No such order', '订单不存在'),
  orderDone: refusal(
    '31006',
    'The order has been filled or cancelled already',
    '订单已成交或已撤销',
  ),
  insufficientBalance: refusal('31010', 'Insufficient balance', '余额不足'),

  depositsPaused: refusal(
    '33001',
    'Deposits of this coin on this network are paused',
    '该币种在此网络暂停充值',
  ),
  noSuchDeposit: refusal('33001', 'There is no such deposit', '没有找到该充值记录'),
  depositsNeedIdentity: refusal(
    '33002',
    'You have yet to verify your identity',
    '请先完成身份认证',
  ),

  providerClosed: refusal(
    '38001',
    'The provider is closed for maintenance. Please try again later',
    '服务商维护中，请稍后再试',
  ),
  notBuyable: refusal(
    '38002',
    "This coin can't be bought in this way",
    '该支付方式暂不支持购买此币种',
  ),
  outsidePurchaseLimits: (limits: string) =>
    new Refusal('38003', {
      en: `One payment is limited to ${limits}`,
      zh: `单笔限额：${limits}`,
    }),
  emailNeeded: refusal('38004', 'Please link an email address first', '请先绑定邮箱'),

  cardsNeedIdentity: refusal('39001', 'Please verify your identity first', '请先完成身份认证'),
  holderTooYoung: refusal('39002', 'Card holders are at least 18 years old', '持卡人须年满18周岁'),
  holderNotApproved: refusal(
    '39003',
    'The card holder has yet to be approved',
    '持卡人信息尚未通过审核',
  ),
  cardTermsChanged: refusal(
    '39004',
    'The price or the fee has changed. Please check the amount again',
    '开卡费用或手续费已变更，请重新确认',
  ),
  outsideCardLimits: (min: string, max: string) =>
    new Refusal('39005', {
      en: `A top-up has at least ${min} and at most ${max} USDT`,
      zh: `充值金额须在 ${min} 与 ${max} USDT 之间`,
    }),
  tooManyCards: refusal('39006', 'You have as many cards as one user can have', '持卡数量已达上限'),
  cardStateForbids: refusal(
    '39007',
    "This card's state doesn't allow it",
    '当前卡片状态不支持该操作',
  ),
  topUpIsDecided: refusal(
    '39008',
    "This top-up has been reviewed and can't be taken back",
    '该笔充值已审核，无法撤销',
  ),

  withdrawalsPaused: refusal(
    '34001',
    'Withdrawals of this coin on this network are paused',
    '该币种在此网络暂停提币',
  ),
  wrongAddress: refusal(
    '34002',
    "This address doesn't belong to the network",
    '提币地址与所选网络不匹配',
  ),
  memoMissing: refusal('34003', 'This network needs a memo', '该网络需要填写标签(Memo)'),
  memoNotSupported: refusal('34004', 'This network has no memos', '该网络不支持标签(Memo)'),
  ownAddress: refusal(
    '34005',
    'This is your own deposit address',
    '这是您自己的充币地址，请更换提币地址',
  ),
  savedAlready: refusal('34006', 'You have saved this already', '地址已存在'),
  feeChanged: refusal(
    '34007',
    'The fee has changed. Please check the amount again',
    '手续费已变更，请重新确认',
  ),
  outsideLimits: (min: string, max: string) =>
    new Refusal('34008', {
      en: `At least ${min} and at most ${max} have to arrive`,
      zh: `实际到账数量须在 ${min} 与 ${max} 之间`,
    }),
  allowanceUsedUp: refusal(
    '34009',
    'This is more than your allowance of 24 hours',
    '超出24小时提币额度',
  ),
  verificationNeeded: refusal('34010', 'Please verify this withdrawal', '请完成安全验证'),
  notCancellable: refusal(
    '34011',
    'It is on its way already and can no longer be cancelled',
    '该提币已在处理中，无法撤销',
  ),
  noSuchUser: refusal('34012', 'No such user', '用户不存在'),
  notToYourself: refusal('34013', "You can't pay yourself", '不可转账给自己'),
  notToUsers: refusal('34014', "This coin can't be sent to other users", '当前币种不支持站内直转'),

  noMarginCoin: refusal(
    '33006',
    "The futures account can't hold this coin",
    '合约账户不支持该币种',
  ),
  earnNotOpened: refusal(
    '33002',
    'The earn account is not open for this coin',
    '理财账户未开通或不支持该币种',
  ),
  earnNotAgreed: refusal(
    '37001',
    'Please agree to the risks of earn products first',
    '请先确认理财风险交易确认书',
  ),
  notOnSale: refusal('37002', 'This product is not on sale now', '该产品当前不可申购'),
  tooLittleToEarn: (min: string) =>
    new Refusal('37003', {
      en: `At least ${min} has to be subscribed`,
      zh: `最小申购额为 ${min}`,
    }),
  tooMuchToEarn: (max: string) =>
    new Refusal('37004', {
      en: `One user can hold at most ${max} in this product`,
      zh: `该产品个人持仓上限为 ${max}`,
    }),
  noSuchEarnPosition: refusal('37005', 'There is no such position', '持仓不存在'),
  moreThanInPosition: refusal('37006', 'More than the position holds', '超出可赎回数量'),
  lockedUntilEnd: refusal(
    '37007',
    "This product can't be redeemed before the end of its term",
    '该产品到期前不支持提前赎回',
  ),
  redemptionsPaused: refusal(
    '37008',
    'Redemptions are paused. Please try again later',
    '暂时无法赎回，请稍后重试',
  ),
  wouldLiquidate: refusal(
    '33003',
    'This transfer would lead to a liquidation',
    '转出将触发强制平仓',
  ),
  marginInUse: refusal(
    '33004',
    'Positions and orders hold a part of this. Less can be transferred',
    '部分资金被仓位或委托占用，可划转数量不足',
  ),
  trialFundsInUse: refusal(
    '33005',
    'Trial funds are in use. Please close their positions first',
    '存在赠金仓位未完全平仓，暂不允许划转',
  ),

  futuresNotOpened: refusal('32001', 'Please open your futures account first', '请先开通合约账户'),
  insufficientMargin: refusal('10001', 'Not enough margin', '保证金不足'),
  lessThanOneContract: refusal('32003', 'The least order is 1 contract', '最小下单数量为 1 张'),
  tooManyContracts: (max: string) =>
    new Refusal('32004', {
      en: `An order has at most ${max} contracts`,
      zh: `单笔最多 ${max} 张`,
    }),
  positionTooLarge: refusal(
    '32005',
    'The position would be too large for this leverage',
    '超出当前杠杆可持有的最大仓位',
  ),
  nothingToClose: refusal('32006', 'More than can be closed', '超出可平数量'),
  settingsChanged: refusal(
    '32007',
    'Leverage or margin mode have changed. Please check your order',
    '杠杆或保证金模式已变更，请确认后重新下单',
  ),
  modeInUse: refusal(
    '32008',
    'This can only change without positions and open orders',
    '持有任何合约仓位/有挂单时不可更改',
  ),
  leverageLockedByOrders: refusal(
    '32014',
    'Leverage can only change without open orders of this contract',
    '该合约有挂单时不可调整杠杆',
  ),
  leverageNotAllowed: refusal('32009', 'This leverage is not available', '不支持该杠杆倍数'),
  bonusNotAllowed: refusal(
    '32015',
    "The bonus can't pay for this contract or leverage",
    '赠金不支持该合约或杠杆倍数',
  ),
  lessThanFilled: refusal(
    '32016',
    'More than this has been filled already',
    '委托数量不能少于已成交数量',
  ),
  noSuchPosition: refusal('32010', 'No such position', '仓位不存在'),
  marginNotRemovable: refusal('32011', 'This much margin is not spare', '超出可减少的保证金'),
  onlyIsolatedMargin: refusal(
    '32012',
    'Only isolated positions have a margin of their own',
    '仅逐仓仓位可调整保证金',
  ),
  targetOnWrongSide: refusal(
    '32013',
    'The trigger price is on the wrong side of the market',
    '触发价格不符合当前市场价格',
  ),

  noSeparatePositions: refusal(
    '110017',
    "Lead traders and applicants can't separate their positions",
    '带单员或申请中的用户不可使用“分仓”模式',
  ),
  mergePositionsFirst: (symbols: readonly string[]) =>
    new Refusal('110018', {
      en: `Please merge the positions of these contracts first: ${symbols.join(', ')}`,
      zh: `请先将以下合约设为“合仓”模式：${symbols.join('、')}`,
    }),
  noLongerLeads: refusal('37001', 'This trader no longer leads', '该带单员已停止带单'),
  leadersDontCopy: refusal(
    '37002',
    "Lead traders and applicants can't copy others",
    '带单员或申请中的用户不可跟单',
  ),
  copiedAlready: refusal('37003', 'You copy this trader already', '您已跟随该带单员'),
  leaderIsFull: refusal('37004', 'This trader has no room for more', '该带单员跟单人数已满'),
  removedByLeader: refusal(
    '37005',
    'This trader has removed you. Please wait 24 hours',
    '您已被该带单员移除，24小时内无法重新跟随',
  ),
  copyIsEnding: refusal(
    '37018',
    'This trader has removed you: no money can be added',
    '您已被该带单员移除，无法追加资金',
  ),
  copyAmountOutsideLimits: ({ min, max }: AmountRange) =>
    new Refusal('37006', {
      en: `A copy has at least ${min} and at most ${max} USDT`,
      zh: `跟单金额须在 ${min} 与 ${max} USDT 之间`,
    }),
  copyHasPositions: refusal(
    '37007',
    'Nothing can be taken back while a position is open',
    '当前有进行中的仓位，资产不能转出',
  ),
  tooLittleToLead: (min: string) =>
    new Refusal('37010', {
      en: `Lead traders have at least ${min} USDT in their accounts`,
      zh: `账户总资产须不低于 ${min} USDT`,
    }),
  copiesOthers: refusal(
    '37011',
    'Please end your copies of other traders first',
    '您正在跟单其他带单员，请先取消跟随',
  ),
  leadsAlready: refusal('37012', 'You are a lead trader already', '您已是带单员'),
  leadApplicationUnderReview: refusal(
    '37013',
    'Your last request is still under review',
    '您的申请正在审核中',
  ),
  notLeadTrader: refusal('37014', 'Only lead traders can do this', '仅带单员可进行此操作'),
  leaderHasPositions: refusal(
    '37015',
    'Please close your open positions first',
    '您有未平仓位，请平仓后再试',
  ),
  noSuchFollower: refusal('37016', 'This user no longer copies you', '该用户已不再跟随您'),
  noSymbols: refusal('37017', 'Please choose at least one symbol', '请至少选择一个币对'),
  noSuchCopy: refusal('37008', "You don't copy this trader", '您未跟随该带单员'),
  symbolsNotLed: refusal(
    '37009',
    'Please choose at least one symbol that this trader leads',
    '请至少选择一个该带单员的带单币对',
  ),

  noSuchPacket: refusal('35001', 'No red packet has this passphrase', '口令不存在，请检查后重试'),
  packetClaimedAlready: refusal(
    '35002',
    'You have claimed this red packet already',
    '该红包您已领取，不可以重复领取',
  ),
  packetEmpty: refusal('35003', 'All of this red packet has been claimed', '红包已被领完'),
  packetExpired: refusal('35004', 'This red packet has expired', '红包已过期'),
  tooManyPassphrases: refusal(
    '35005',
    'Too many wrong passphrases. Please try again in ten minutes',
    '口令错误次数过多，请十分钟后再试',
  ),
  packetTooSmall: refusal('35006', 'This amount is too small', '发放数量过小'),
  packetTooLarge: refusal(
    'LARGE_PACKET_CONFIRMATION_REQUIRED',
    'This red packet is worth more than 500 USDT. Please confirm it again',
    '该红包折算价值超过 500 USDT，请二次确认',
  ),

  couponNotReady: refusal('36001', "This coupon can't be used now", '该卡券当前不可使用'),
  tooLittleForTrial: refusal(
    '36002',
    'Your own futures funds are less than the coupon is worth',
    '合约可用小于赠金面额，无法激活。请划转或充值',
  ),
  deductionInUse: refusal(
    '36003',
    "A deduction coupon is in use, and can't be combined with trial funds",
    '您已有抵扣券在使用，不可叠加使用赠金。',
  ),
  rewardNotReady: refusal('36004', "This reward can't be claimed", '奖励不可领取'),
};
