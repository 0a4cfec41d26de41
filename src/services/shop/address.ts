import type { GeoNodes } from '@services/api/records/address';

/** The parts of an address that its lines hold together. */
export type AddressPart = 'calle' | 'numExt' | 'numInt' | 'colonia' | 'rfc';

/** One part of a stored address; empty when it is missing. */
export function getDomicilioEspecifico(
  address: { addressLine?: string[] } | null | undefined,
  part: AddressPart,
): string {
  const [first = '', colonia = '', rfc = ''] = address?.addressLine ?? [];
  const [calle = '', numExt = '', ...numInt] = first.split('|');
  // The inside number is the last filled one of the fields three to five
  return { calle, numExt, numInt: numInt.slice(0, 3).findLast(Boolean) ?? '', colonia, rfc }[part];
}

/** The country that the chains sell in, by the commerce server's name for it. */
export function homeCountry(answer: GeoNodes | { name?: string } | null): string | undefined {
  if (!answer || !('GeoNode' in answer)) return answer?.name;
  return answer.GeoNode.find(({ name }) => /^m[eé]xico$/i.test(name?.normalize('NFC') ?? ''))?.name;
}
