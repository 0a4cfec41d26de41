import { Pipe, type PipeTransform } from '@angular/core';
import type { PersonContact } from '@services/api/records/address';
import type { Person } from '@services/api/records/person';
import { getNombreCompleto } from '@services/foundation/values';

type Mode = 'nombre-completo' | 'direccion-ciudad' | 'direccion-completa';

/** Returns a person's full name, or an address on one line. */
@Pipe({ name: 'personFormat' })
export class PersonFormatPipe implements PipeTransform {
  transform(record: Partial<Person> | Partial<PersonContact> | null | undefined, mode: Mode): string {
    const { city, state, country, addressLine } = (record ?? {}) as Partial<PersonContact>;
    switch (mode) {
      case 'nombre-completo':
        return getNombreCompleto(record);
      case 'direccion-ciudad':
        return [city, state, country].filter(Boolean).join(', ');
      case 'direccion-completa':
        return streetLine(addressLine ?? []);
      default:
        return '-';
    }
  }
}

/** The first line is stored as "street|number|inside number", and the second is the neighbourhood. */
function streetLine([first, neighbourhood]: string[]): string {
  if (!first || first === '-') return '-';
  const [street, number = '', ...inside] = first.split('|');
  return [`${street} #${number}`, ...inside.slice(0, 3).filter(Boolean), neighbourhood].join(' ');
}
