import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { coinLabel } from '@/data/assets/display';
import { dispatchDeepLink, popBackTo, type ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ResultFrame } from '../ResultFrame';
import type { RedemptionResult } from '../redeem/RedemptionResult';

const TITLES = {
  success: 'assets_redeemSuccess',
  partialFailed: 'assets_redeemPartialFailed',
  failed: 'assets_redeemFailed',
};

export function RedeemResultScreen({ result }: ScreenProps<'/earnRedeemResultScreen'>) {
  const t = useText();
  const { status, arrived, refused, isSeveral } = result;
  const leave = () =>
    isSeveral ? dispatchDeepLink('earn') : popBackTo('/earnPositionDetailScreen');
  return (
    <ResultFrame
      title={t('assets_redeemResult')}
      isSuccess={status === 'success'}
      text={t(TITLES[status])}
      footer={<Button label={t('common_ok')} onClick={leave} />}
    >
      <div className="space-y-4 pb-4">
        {arrived.length > 0 && <Arrived arrived={arrived} />}
        {refused.length > 0 &&
          (isSeveral ? <Refused refused={refused} /> : <Reason {...refused[0]} />)}
      </div>
    </ResultFrame>
  );
}

function Arrived({ arrived }: Pick<RedemptionResult, 'arrived'>) {
  const t = useText();
  return (
    <>
      <Card className="divide-y px-4">
        {arrived.map(({ coin, amount }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
          <div key={index} className="space-y-3 py-4">
            <LabelledValue label={t('assets_coin')} value={coinLabel(coin)} />
            <LabelledValue label={t('assets_quantity')} value={amount} />
          </div>
        ))}
      </Card>
      <p className="whitespace-pre-line text-12 text-secondary leading-5">
        {t('assets_redeemSuccessTips')}
      </p>
    </>
  );
}

function Reason({ reason = '' }: { readonly reason?: string }) {
  const t = useText();
  return (
    <Card className="space-y-3 p-4">
      <p className="text-12 text-secondary">{t('assets_failedReason')}</p>
      <p className="text-14">{reason || t('common_networkError')}</p>
    </Card>
  );
}

const Refused = ({ refused }: Pick<RedemptionResult, 'refused'>) => {
  const t = useText();
  return (
    <section className="space-y-3">
      <h2 className="text-12 text-secondary">{t('assets_redeemPartialFailedProductsTitle')}</h2>
      {refused.map((position, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
        <RefusedRow key={index} {...position} />
      ))}
    </section>
  );
};

function RefusedRow({ name, reason }: RedemptionResult['refused'][number]) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Card className="overflow-clip p-0">
      <PressableSurface
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-11 w-full items-center gap-3 px-4 text-start font-medium text-14"
      >
        <span className="min-w-0 flex-1">{name}</span>
        <Icon
          icon={ChevronDown}
          size={18}
          className={`text-secondary transition-transform ${isOpen ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      {isOpen && reason && <p className="border-t px-4 py-3 text-12 text-secondary">{reason}</p>}
    </Card>
  );
}
