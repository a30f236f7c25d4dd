import { Copy } from 'lucide-react';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import type { CardDetails } from './CardDetails';
import { useHolderCodeNames } from './useHolderCodeNames';

/** Text key of the label, and the value. */
type Row = readonly [label: string, value: string];

const phoneText = ({ areaCode, mobile }: CardDetails) =>
  areaCode && mobile ? `(${areaCode}) ${mobile}` : mobile;

const dollarsText = (amount: number | null) => (amount === null ? '' : `${amount} USD`);

/** Data of the cardholder from the time of the application. */
export function CardholderDetails({ details }: { readonly details: CardDetails }) {
  const names = useHolderCodeNames(details);
  const contact: readonly Row[] = [
    ['assets_mobile', phoneText(details)],
    ['assets_dwContactEmail', details.email],
  ];
  const home: readonly Row[] = [
    ['assets_openCardApplyCountryCity', names.place],
    ['assets_addressDetails', details.address],
  ];
  const birthday: Row = ['assets_birthdayDetails', details.birthday];
  const postCode: Row = ['assets_postCode', details.postCode];
  // Only the holders of personal cards have an occupation.
  if (!details.occupation) {
    return <Group hasCurrency rows={[...contact, birthday, postCode, ...home]} />;
  }
  return (
    <>
      <Group
        hasCurrency
        rows={[
          ['assets_gender', names.gender],
          birthday,
          ['assets_occupation', names.occupation],
          ['assets_accountPurpose', details.accountPurpose],
          ['assets_annualSalary', dollarsText(details.annualSalary)],
          ['assets_expectedMonthlyVolume', dollarsText(details.expectedMonthlyVolume)],
        ]}
      />
      <Group
        rows={[...contact, ...home, postCode, ['assets_ipAddressDetails', details.ipAddress]]}
      />
      <Group
        rows={[
          ['assets_nationality', names.nationality],
          ['assets_idType', names.idType],
          ['assets_idNumber', details.idNumber],
          ['assets_idIssueDate', details.idIssueDate],
          ['assets_idExpiryDate', details.idExpiryDate],
          ['assets_ssn', details.ssn],
        ]}
      />
    </>
  );
}

interface GroupProps {
  readonly rows: readonly Row[];
  /** Whether the first line names the currency for top-ups. */
  readonly hasCurrency?: boolean;
}

function Group({ rows, hasCurrency = false }: GroupProps) {
  const t = useText();
  return (
    <Card className="space-y-3 p-3">
      {hasCurrency && <Line label={t('assets_cardDetailsRechargeCurrency')} value="USDT" />}
      {rows.map(([label, value]) => (
        <Line key={label} label={t(label)} value={value} canBeCopied />
      ))}
    </Card>
  );
}

interface LineProps {
  readonly label: string;
  readonly value: string;
  readonly canBeCopied?: boolean;
}

function Line({ label, value, canBeCopied = false }: LineProps) {
  const t = useText();
  return (
    <dl>
      <dt className="text-12 text-secondary">{label}</dt>
      <dd className="flex items-center gap-2 text-14">
        <bdi className="wrap-anywhere min-w-0">{value || '--'}</bdi>
        {canBeCopied && value !== '' && (
          <IconButton
            icon={Copy}
            size="small"
            label={`${label}, ${t('assets_copy')}`}
            onClick={() => void copyAndConfirm(value)}
            className="text-tertiary"
          />
        )}
      </dd>
    </dl>
  );
}
