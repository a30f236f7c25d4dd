interface CardNetworkLogoProps {
  /** Name of the card network from the exchange. All except Visa get the Mastercard logo. */
  readonly organization: string;
  /** In pixels. */
  readonly height?: number;
}

/** Logo of a card network, not of a blockchain. */
export function CardNetworkLogo({ organization, height = 18 }: CardNetworkLogoProps) {
  if (organization.toLowerCase() === 'visa') {
    return (
      <svg role="img" aria-label="Visa" viewBox="0 0 50 18" height={height} className="shrink-0">
        <text
          x={25}
          y={16}
          textAnchor="middle"
          textLength={48}
          className="fill-current font-extrabold text-18 italic"
        >
          VISA
        </text>
      </svg>
    );
  }
  return (
    <svg
      role="img"
      aria-label="Mastercard"
      viewBox="0 0 30 18"
      height={height}
      className="shrink-0"
    >
      <circle cx={9} cy={9} r={9} className="fill-part-5" />
      <circle cx={21} cy={9} r={9} className="fill-part-4 opacity-85" />
    </svg>
  );
}
