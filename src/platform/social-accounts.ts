/** Sample accounts to sign in with Facebook or Apple on the pretend phone. */
export const socialAccounts = [
  { id: '102030405060', first_name: 'Sofía', last_name: 'Nava Cruz', email: 'sofia@social.example' },
  { id: '102030405061', first_name: 'Yuri', email: 'yuri@social.example' },
  { id: '102030405062', first_name: 'Rosa', last_name: 'Peña' },
];

export type SocialAccount = (typeof socialAccounts)[number];
