/** Illustration: two friends with coins between them. */
export const FriendsPicture = ({ className }: { readonly className: string }) => (
  <svg aria-hidden="true" viewBox="0 0 240 150" fill="none" className={`block ${className}`}>
    <defs>
      <linearGradient id="friend-one" x2="0" y2="1">
        <stop stopColor="#7fe9f7" />
        <stop offset="1" stopColor="#1597ad" />
      </linearGradient>
      <linearGradient id="friend-two" x2="0" y2="1">
        <stop stopColor="#c3a6ff" />
        <stop offset="1" stopColor="#6d48cc" />
      </linearGradient>
      <radialGradient id="friend-coin" cx="0.35" cy="0.3" r="0.8">
        <stop stopColor="#fff1c6" />
        <stop offset="0.6" stopColor="#f4bd55" />
        <stop offset="1" stopColor="#d98d2b" />
      </radialGradient>
    </defs>
    <path
      d="M62 46C86 8 154 8 178 46"
      stroke="#28d2e5"
      strokeWidth="2"
      strokeDasharray="4 6"
      strokeLinecap="round"
    />
    {[
      [58, 'friend-one'],
      [182, 'friend-two'],
    ].map(([x, fill]) => (
      <g key={fill} transform={`translate(${x} 0)`} fill={`url(#${fill})`}>
        <circle cy="74" r="20" />
        <path d="M-38 140c0-25 17-40 38-40s38 15 38 40Z" />
      </g>
    ))}
    {[
      [120, 18, 15],
      [87, 26, 8],
      [153, 26, 8],
    ].map(([x = 0, y = 0, size = 0]) => (
      <g key={x} transform={`translate(${x} ${y})`}>
        <circle cy={size * 0.14} r={size} fill="#b8711c" />
        <circle r={size} fill="url(#friend-coin)" />
        <circle r={size * 0.7} stroke="#c98325" strokeWidth="1.4" />
      </g>
    ))}
  </svg>
);
