import { type CardType, isPersonalCardType } from '@/data/cards';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { EndArrow } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { CardNetworkLogo } from '../../CardNetworkLogo';
import { feeRateText } from '../../feeRateText';
import { MerchantBadge, MerchantList } from './Merchants';

/** Card type in the shop, with its price and the merchants that accept it. */
export function ProductCard({ type }: { readonly type: CardType }) {
  const t = useText();
  const { cardBin, cardNumber, openCardAmount, feeRate, openFirstRecharge } = type;
  const needsTopUp = openFirstRecharge === 1;
  return (
    <Card className="space-y-4 p-4">
      <header className="space-y-1">
        <div className="flex items-center justify-between">
          <span className="font-extrabold text-14 tracking-wide">TEMBIX</span>
          <CardNetworkLogo organization={type.organization} height={20} />
        </div>
        <h2 className="flex flex-wrap gap-x-2 font-semibold text-20">
          {type.cardName}
          <span className="text-accent">{isPersonalCardType(type) ? 'Pro' : 'Basic'}</span>
        </h2>
      </header>
      <LabelledValue label={t('assets_shopBinList')} value={cardBin} />
      <SupportedMerchants names={type.supportSceneList} />
      <LabelledValue label={t('assets_shopCardNo')} value={cardNumber} />
      <LabelledValue
        label={t('assets_shopPrice')}
        value={openCardAmount && `$${formatDecimal(openCardAmount, 2)}`}
      />
      <LabelledValue label={t('assets_shopRechargeFee')} value={feeRate && feeRateText(feeRate)} />
      <LabelledValue
        label={t('assets_shopFirstRecharge')}
        value={t(needsTopUp ? 'assets_shopFirstRechargeNeed' : 'assets_shopFirstRechargeNoNeed')}
      />
    </Card>
  );
}

function SupportedMerchants({ names }: { readonly names: readonly string[] }) {
  const t = useText();
  if (names.length === 0) return null;
  const showAll = () =>
    openSheet({
      title: t('assets_openCardApplyAllMerchants'),
      height: 'full',
      content: () => <MerchantList names={names} />,
    });
  return (
    <section className="space-y-2.5">
      <div className="flex items-center justify-between gap-3">
        <h3 className="text-12 text-secondary">{t('assets_shopSupportMerchants')}</h3>
        <PressableSurface
          onClick={showAll}
          className="touch-target flex items-center gap-0.5 rounded-md text-12 text-secondary"
        >
          {t('assets_shopViewAll')}
          <EndArrow size={14} />
        </PressableSurface>
      </div>
      {/* Shows only as many as fit on one line. */}
      <div className="flex h-9 flex-wrap gap-2 overflow-hidden">
        {names.map((name) => (
          <MerchantBadge key={name} name={name} />
        ))}
      </div>
    </section>
  );
}
