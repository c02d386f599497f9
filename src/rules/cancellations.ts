type Counts = { reservations_count: number; inactive_reservations_count: number }

/** How many of a hundred bookings were cancelled; none of none. */
export const cancellationRate = ({ reservations_count, inactive_reservations_count }: Counts) =>
  (reservations_count ? Math.round((inactive_reservations_count / reservations_count) * 100) : 0)

export const cancelsOften = (counts: Counts) => cancellationRate(counts) > 25
