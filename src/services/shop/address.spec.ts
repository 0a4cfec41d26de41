import { type AddressPart, getDomicilioEspecifico } from './address';

it.each<[string[], Partial<Record<AddressPart, string>>]>([
  [['Reforma|10'], { calle: 'Reforma', numExt: '10', numInt: '', colonia: '', rfc: '' }],
  [['Reforma|10|||5B', 'Juárez', 'XAXX010101000'], { numInt: '5B', colonia: 'Juárez', rfc: 'XAXX010101000' }],
  [[], { calle: '', numInt: '' }],
])('reads the address lines %o', (addressLine, parts) => {
  for (const [part, text] of Object.entries(parts)) {
    expect(getDomicilioEspecifico({ addressLine }, part as AddressPart)).toBe(text);
  }
});
