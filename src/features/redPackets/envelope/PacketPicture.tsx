/** Drawing of an envelope with coins flying out of it. */
export const PacketPicture = ({ className }: { readonly className: string }) => (
  <svg aria-hidden="true" viewBox="0 0 240 220" fill="none" className={`block ${className}`}>
    <defs>
      <linearGradient id="packet-body" x2="0" y2="1">
        <stop stopColor="#e8392f" />
        <stop offset="1" stopColor="#a80f1b" />
      </linearGradient>
      <linearGradient id="packet-flap" x2="0" y2="1">
        <stop stopColor="#d42b2b" />
        <stop offset="1" stopColor="#ff6d52" />
      </linearGradient>
      <radialGradient id="packet-coin" cx="0.35" cy="0.3" r="0.8">
        <stop stopColor="#fff1c6" />
        <stop offset="0.6" stopColor="#f4bd55" />
        <stop offset="1" stopColor="#d98d2b" />
      </radialGradient>
      <radialGradient id="packet-light">
        <stop stopColor="#ff6d52" stopOpacity="0.4" />
        <stop offset="1" stopColor="#ff6d52" stopOpacity="0" />
      </radialGradient>
    </defs>
    <ellipse cx="120" cy="112" rx="118" ry="106" fill="url(#packet-light)" />
    {COINS.map(([x, y, size, turn]) => (
      <g key={x} transform={`translate(${x} ${y}) rotate(${turn})`}>
        <ellipse cy={size * 0.16} rx={size} ry={size * 0.9} fill="#b8711c" />
        <ellipse rx={size} ry={size * 0.9} fill="url(#packet-coin)" />
        <ellipse rx={size * 0.72} ry={size * 0.64} stroke="#c98325" strokeWidth="1.6" />
      </g>
    ))}
    <rect x="62" y="62" width="116" height="146" rx="14" fill="url(#packet-body)" />
    <path
      d="M62 98V76a14 14 0 0 1 14-14h88a14 14 0 0 1 14 14v22c-18 19-37 28-58 28s-40-9-58-28Z"
      fill="url(#packet-flap)"
    />
    <path d="M62 98c18 19 37 28 58 28s40-9 58-28" stroke="#ffe0a3" strokeWidth="1.6" />
    <circle cx="120" cy="126" r="21" fill="url(#packet-coin)" />
    <path d="M112 119h16M120 119v16" stroke="#9c1119" strokeWidth="4" strokeLinecap="round" />
    <path d="M84 178h72M96 190h48" stroke="#ffe0a3" strokeOpacity="0.35" strokeLinecap="round" />
  </svg>
);

const COINS = [
  [44, 62, 15, -20],
  [92, 34, 19, 12],
  [150, 26, 13, -8],
  [196, 66, 18, 22],
  [208, 140, 11, -14],
  [30, 140, 10, 16],
] as const;
