/**
 * Texts in published packs for which the app has better ones, by language. The Chinese ones also
 * appear untranslated in the packs of other languages.
 */
export const outdatedTexts: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  zh: {
    assets_autoSubscribeDisableAllConfirmContent:
      '关闭后，系统将不在自动将您的闲置资产转入活期理财以赚取收益，确认停用所有币种的自动申购功能吗？',
    assets_autoSubscribeDisableSingleConfirmContent:
      '关闭后，系统将不在自动将您的闲置资产转入活期理财以赚取收益，请确认是否关闭？',
  },
  en: { growth_goTrade: 'User Vip Go Trade' },
  ru: {
    assets_earnAccount: 'Счёт Earn',
    assets_earnTransfer: 'Перевести в Earn',
    assets_earnValuation: 'Стоимость Earn',
    assets_newEarnFeatureTitle: 'Новинки Earn!',
    assets_transactionEarnTitle: 'Операции Earn',
    assets_transferAccountEarn: 'Открыть Earn',
    assets_transferAccountsTipsContent:
      'У вас открыт только спотовый счёт. Сначала откройте счёт Earn или фьючерсный счёт.',
    assets_transferTipsContent:
      ' Примечание: перевод активов из раздела «Earn → Гибкие активы» напрямую размещает или возвращает средства гибкого продукта.',
    growth_financialCoupon: 'Купон повышенной ставки Earn',
    assets_faqTitle: 'FAQ',
  },
  fa: { assets_faqTitle: 'FAQ' },
};
