/*
 * Checks that the arrow keys move the focus through the list and wrap around at both ends.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@services/foundation/overlays';
import { ListPickerComponent } from './list-picker.component';

it('lets the arrow keys move between the items', async () => {
  // No dismiss is needed, because moving the focus doesn't choose an item.
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: {} }] });
  const fixture = TestBed.createComponent(ListPickerComponent);
  const items = ['25', '26', '27'].map((text) => ({ text, value: text }));
  fixture.componentRef.setInput('options', { title: 'Talla', cancel: 'Cancelar', items });
  // Elements can only take the focus while they are in the document.
  document.body.replaceChildren(fixture.nativeElement);
  await fixture.whenStable();
  const focused = () => document.activeElement!;
  fixture.nativeElement.querySelector('[role=radio]').focus();
  const reached = ['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp'].map((key) => {
    focused().dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    return focused().textContent!.trim();
  });
  // From "27", index 3 % 3 wraps to 0; going up from there, index -1 is the last item.
  expect(reached).toEqual(['26', '27', '25', '27']);
});
