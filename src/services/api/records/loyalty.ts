/** The result of a club card request. `escenario` selects the dialog that the user sees. */
export interface BackendResponse {
  escenario: number;
  status?: string;
  descEscenario?: string;
  /** Failed attempts so far. */
  reintentos?: number | string;
  /** Seconds since the card was blocked. */
  diffTimeInSeconds?: number | string;
}

export interface ScenarioAnswer {
  backendResponse: BackendResponse;
}

export interface RewardsMovement {
  date: string;
  storeName: string;
  hour: string;
  type: string;
  points: number | string;
}

export interface RewardsPeriod {
  month: string;
  transactions: RewardsMovement[];
}

export interface ClubkzRewardsBalance {
  balancePoints: number;
  level: string;
  cardId: string;
  customerName: string;
  pointsForNextLevel: number;
  pointsInOneYear: number;
  periods: RewardsPeriod[];
  latestMovements: RewardsMovement[];
}

/** The rewards card. `blueServiceResponse` is only set when a card is linked. */
export interface ClubkzBalance extends ScenarioAnswer {
  blueServiceResponse?: {
    CardID: string;
    /** This and the points are missing if the card has just been linked and they couldn't be read yet. */
    CustomerName?: string;
    BalancePoints?: number | string;
    /** "FAN", "ELITE" or "VIP". */
    Level?: string;
    Last4Digits?: string;
    /** The date on which the card was activated. */
    Activate?: string;
    clubkzRewardsBalance?: ClubkzRewardsBalance | null;
  };
}

/** The points card of the voucher programme. */
export interface ClubkzPuntosBalance extends ScenarioAnswer {
  blueServiceResponse?: {
    CardID: string;
    CustomerName?: string;
    BalancePoints?: number | string;
  };
}

export interface LoyaltyFlags {
  enabled: { rewards: boolean; puntosKzVale: boolean; payment: boolean };
}

export interface LoyaltyCards {
  linked: { rewards: boolean; puntosKzVale: boolean };
  cards: {
    rewards?: {
      last4Digits: string;
      customerName: string;
      balancePoints: number | string;
      level: string;
      pointsForNextLevel: number | string;
      pointsInOneYear?: number | string;
      periods?: RewardsPeriod[];
      latestMovements?: RewardsMovement[];
    };
    puntosKzVale?: {
      last4Digits: string;
      customerName: string;
      balancePoints: number | string;
    };
  };
}

export interface ClubkzPuntosCardForCheckout extends LoyaltyFlags {
  /** "1": rewards card, "2": points card. */
  card?: { type: '1' | '2' };
  linked: { rewards: boolean; puntosKzVale: boolean };
}

/** The data that the club's registration page sends. */
export interface ClubActivationRequest {
  email: string;
  password: string;
  firstName: string;
  lastName: string;
  lastName2: string;
  phone: string;
  /** The one-time code sent to the phone. */
  code: string;
  gender: string;
  /** YYYY-MM-DD */
  birthdate: string;
  zipCode: string;
}
