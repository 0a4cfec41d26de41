import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import type { SocialProfile } from '@services/api/records/person';
import type { GlobalVarsProvider } from '@services/foundation/global-vars';
import type { ValidationProvider } from '@services/foundation/validation';
import { customerNumberControls } from '@services/shop/customer-numbers';

export type SignUp = ReturnType<ReturnType<typeof signUpForm>['getRawValue']>;

const { required, maxLength, minLength, requiredTrue } = Validators;

/**
 * Returns the form to create an account. For users who come from a social network, the known fields are filled in, and
 * no password is needed.
 */
export function signUpForm(
  rules: ValidationProvider,
  most: GlobalVarsProvider['maxLengthForms'],
  social?: SocialProfile,
) {
  const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });
  const box = (...validators: ValidatorFn[]) => new FormControl(false, { nonNullable: true, validators });
  const letters = rules.validUserWithOutSpecialWithWhiteSpace;

  const form = new FormGroup(
    {
      firstName: text(required, letters, maxLength(most.firstName)),
      firstLastName: text(required, letters, maxLength(most.firstLastName)),
      secondLastName: text(letters, maxLength(most.secondLastName)),
      logonId: text(required, rules.validEmail, maxLength(most.logonId)),
      phone1: text(required, minLength(most.phone1), maxLength(most.phone1), rules.validPhoneNumber),
      logonPassword: text(...rules.newPassword),
      logonPasswordVerify: text(),
      talla: text(),
      ...customerNumberControls(),
      terminosCondiciones: box(requiredTrue),
      aceptoPromociones: box(),
      recordarUsuario: box(),
    },
    rules.matchingPasswords('logonPassword', 'logonPasswordVerify'),
  );

  const { logonId, logonPassword, logonPasswordVerify } = form.controls;
  if (social) {
    form.patchValue(knownOf(social));
    logonPassword.disable();
    logonPasswordVerify.disable();
    if (logonId.value) logonId.disable();
  }
  return form;
}

function knownOf({ first_name, middle_name, last_name, email }: SocialProfile) {
  const [firstLastName = '', secondLastName = ''] = (last_name ?? '').trim().split(/\s+/);
  const firstName = [first_name, middle_name].filter(Boolean).join(' ');
  return { firstName, firstLastName, secondLastName, logonId: email ?? '' };
}
