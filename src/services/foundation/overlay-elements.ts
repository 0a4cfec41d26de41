import { defineCustomElement as defineAlert } from '@ionic/core/components/ion-alert.js';
import { defineCustomElement as defineLoading } from '@ionic/core/components/ion-loading.js';
import { defineCustomElement as defineModal } from '@ionic/core/components/ion-modal.js';
import { defineCustomElement as definePopover } from '@ionic/core/components/ion-popover.js';

// The large part of `overlays.ts`, which loads it.
defineAlert();
defineLoading();
defineModal();
definePopover();

export { alertController, loadingController, modalController, popoverController } from '@ionic/core/components';
