import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type IdentityData, loadIdentityData, storeIdentityData } from '@/data/identity';
import { push } from '@/navigation';
import { l10nTranslate, useAppLocale, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { TextField } from '@/ui-kit/TextField/TextField';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { chooseCountry, loadCountries } from '@/views/countries';
import { CERTIFICATES, certificateOf } from '../form/certificates';
import { findIdentityDataProblem, hasSingleNameField } from '../form/findIdentityDataProblem';
import { StepBar } from '../form/StepBar';
import { showPhotoGuide } from '../form/showPhotoGuide';

async function chooseCertificate(type: string): Promise<string | undefined> {
  const index = await chooseOption({
    title: l10nTranslate('mine_selectCertificateType'),
    options: CERTIFICATES.map(({ label }) => l10nTranslate(label)),
    selected: CERTIFICATES.findIndex((certificate) => certificate.type === type),
  });
  return index === undefined ? undefined : CERTIFICATES[index]?.type;
}

/** First of two steps: details of the identity document. */
export function IdentityDataScreen() {
  const t = useText();
  const locale = useAppLocale();
  const countries = useQuery({
    queryKey: ['countries', locale],
    queryFn: loadCountries,
    staleTime: Number.POSITIVE_INFINITY,
  });
  const [identityData, setIdentityData] = useState(loadIdentityData);
  const change = (changes: Partial<IdentityData>) => {
    const changed = { ...identityData, ...changes };
    setIdentityData(changed);
    storeIdentityData(changed);
  };
  const certificate = certificateOf(identityData.certificateType);

  const changeCountry = async () => {
    const country = await chooseCountry(identityData.countryCode);
    if (country) change({ countryCode: country.code, numberCode: country.dialCode });
  };
  const changeCertificate = async () => {
    const certificateType = await chooseCertificate(identityData.certificateType);
    if (certificateType) change({ certificateType });
  };
  const continueToPhotos = async () => {
    const problem = findIdentityDataProblem(identityData);
    if (problem) return showToast(t(problem), 'warning');
    if (await showPhotoGuide()) void push('/kyc1IdPhotoFill');
  };

  const field = (name: keyof IdentityData, label: string, placeholder: string) => (
    <TextField
      label={t(label)}
      placeholder={t(placeholder)}
      value={identityData[name]}
      onChange={(text) => change({ [name]: text })}
    />
  );
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_inputInformation')} />}
      footer={
        <>
          <StepBar reached={1} />
          <Button label={t('mine_next')} onClick={continueToPhotos} />
        </>
      }
    >
      <LoadState of={countries}>
        {(list) => (
          <div className="space-y-4 pt-3 pb-4">
            <TipsBar>{t('mine_sureInformationComplete')}</TipsBar>
            <SelectField
              label={t('mine_countryRegion')}
              placeholder={t('mine_selectCountryRegion')}
              value={list.find(({ code }) => code === identityData.countryCode)?.name ?? ''}
              onOpen={changeCountry}
            />
            <SelectField
              label={t('mine_certificateType')}
              placeholder={t('mine_selectCertificateType')}
              value={certificate ? t(certificate.label) : ''}
              onOpen={changeCertificate}
            />
            {field('certificateNumber', 'mine_certificateId', 'mine_inputCertificateId')}
            {hasSingleNameField(identityData) ? (
              field('userName', 'mine_kycName', 'mine_inputKycName')
            ) : (
              <>
                {/* The exchange expects the given name in `familyName`, and the family name in `name`. */}
                {field('familyName', 'mine_kycFirstName', 'mine_kycInputFirstName')}
                {field('name', 'mine_kycLastName', 'mine_kycInputLastName')}
              </>
            )}
          </div>
        )}
      </LoadState>
    </PageFrame>
  );
}
