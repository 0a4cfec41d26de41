import type { GeoNodes, PersonContact } from '@services/api/records/address';
import { isUnnamed } from '@services/foundation/values';

/** What an address can be for, with the text for it. */
export const addressTypes: Record<string, string> = {
  Shipping: 'direccion-envio',
  Billing: 'direccion-facturacion',
  ShippingAndBilling: 'direccion-envio-y-facturacion',
};

export const isForBilling = ({ addressType }: PersonContact) => addressType === 'Billing';

/** What customers read as the name of an address. Their own one may have none. */
export const nameOf = ({ nickName, primary }: PersonContact): string =>
  primary === 'true' && isUnnamed(nickName) ? 'Mi dirección' : nickName;

/** The parts of an address that are stored in its lines. */
export type AddressPart = 'calle' | 'numExt' | 'numInt' | 'colonia' | 'rfc';

/** Returns one part of a stored address, or an empty text if it is missing. */
export function getDomicilioEspecifico(
  address: { addressLine?: string[] } | null | undefined,
  part: AddressPart,
): string {
  const [first = '', colonia = '', rfc = ''] = address?.addressLine ?? [];
  const [calle = '', numExt = '', ...numInt] = first.split('|');
  // The interior number is the last of the fields three to five that isn't empty
  return { calle, numExt, numInt: numInt.slice(0, 3).findLast(Boolean) ?? '', colonia, rfc }[part];
}

/** Returns the commerce server's name for Mexico, the country in which the chains sell. */
export function homeCountry(answer: GeoNodes | { name?: string } | null): string | undefined {
  if (!answer || !('GeoNode' in answer)) return answer?.name;
  return answer.GeoNode.find(({ name }) => /^m[eé]xico$/i.test(name?.normalize('NFC') ?? ''))?.name;
}
